import { Component } from '@angular/core';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NavTopComponent } from '../nav-top/nav-top.component';
import { PageStack } from '../page-stack/page-stack';
import { PageLayout } from './page-layout';
import { TicketColumnComponent } from './ticket-column.component';

/** The live pages. */
@Component({
  selector: 'tq-live-layout',
  templateUrl: './live-layout.component.html',
  styleUrl: './desktop-frame.css',
  imports: [FooterComponent, PageStack, NavTopComponent, TicketColumnComponent],
})
export class LiveLayoutComponent extends PageLayout {}
