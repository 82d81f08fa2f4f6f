import { Component } from '@angular/core';

/** The header bar at the top of every page. */
@Component({
  selector: 'tq-nav-top',
  template: `<a class="logo-img" href="/" aria-label="Home"></a>`,
  styleUrl: './nav-top.component.css',
})
export class NavTopComponent {}
