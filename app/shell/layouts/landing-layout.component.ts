import { Component, inject } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { GlobalConfig } from '../../platform/start-up/global-config';
import { ViewTypeService } from '../../platform/start-up/view-type.service';
import { NavTopComponent } from '../nav-top/nav-top.component';

@Component({
  selector: 'tq-landing-layout',
  templateUrl: './landing-layout.component.html',
  imports: [IonRouterOutlet, NavTopComponent],
})
export class LandingLayoutComponent {
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly animated = GlobalConfig.icParams['enableNavigationAnimations'] === 'true';
}
