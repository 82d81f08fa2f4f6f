import { Component } from '@angular/core';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';
import { ResultsColumnsComponent } from './results-columns.component';

/** The frame of the results. */
@Component({
  selector: 'tq-results-layout',
  templateUrl: './results-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [FooterComponent, NavTopComponent, PageStack, ResultsColumnsComponent],
})
export class ResultsLayoutComponent extends PageLayout {}
