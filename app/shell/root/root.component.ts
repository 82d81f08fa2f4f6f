import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { combineLatest, map } from 'rxjs';
import { GlobalConfig } from '../../platform/start-up/global-config';
import { IntegrationFacade } from '../../platform/start-up/integration-facade';
import { ViewTypeService } from '../../platform/start-up/view-type.service';
import { InitializerService } from '../initializer.service';

@Component({
  selector: 'tq-root',
  templateUrl: './root.component.html',
  imports: [IonApp, IonRouterOutlet, RouterOutlet],
})
export class RootComponent {
  private readonly initializerService = inject(InitializerService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly animated = GlobalConfig.icParams['enableNavigationAnimations'] === 'true';

  protected readonly ready = toSignal(
    combineLatest([this.initializerService.isReady(), inject(IntegrationFacade).ready]).pipe(
      map((parts) => parts.every(Boolean)),
    ),
    { initialValue: false },
  );

  constructor() {
    this.initializerService.initialize();
    document.querySelector('.splash-loading-wrap')?.remove();
  }
}
