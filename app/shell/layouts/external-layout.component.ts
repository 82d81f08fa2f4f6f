import { Component } from '@angular/core';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';

/** The frame of pages whose content comes from an outside provider. */
@Component({
  selector: 'tq-external-layout',
  templateUrl: './external-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [FooterComponent, PageStack, NavTopComponent],
})
export class ExternalLayoutComponent extends PageLayout {}
