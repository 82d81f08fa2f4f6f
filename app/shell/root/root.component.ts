import { Component, ElementRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { combineLatest, filter, map } from 'rxjs';
import { IntegrationFacade } from '../../platform/start-up/integration-facade';
import { ViewTypeService } from '../../platform/start-up/view-type.service';
import { ConnectionNoticeComponent } from '../connection-notice/connection-notice.component';
import { InitializerService } from '../initializer.service';
import { hasNavigationAnimations } from '../navigation-animations';
import { PageStack } from '../page-stack/page-stack';

@Component({
  selector: 'tq-root',
  templateUrl: './root.component.html',
  styleUrl: './root.component.css',
  imports: [ConnectionNoticeComponent, IonApp, PageStack, RouterOutlet],
})
export class RootComponent {
  private readonly initializerService = inject(InitializerService);
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly animated = hasNavigationAnimations();

  protected readonly ready = toSignal(
    combineLatest([this.initializerService.isReady(), inject(IntegrationFacade).ready]).pipe(
      map((parts) => parts.every(Boolean)),
    ),
    { initialValue: false },
  );

  private readonly frame = viewChild<ElementRef<HTMLElement>>('frame');

  constructor() {
    this.initializerService.initialize();
    document.querySelector('.splash-loading-wrap')?.remove();
    this.showPagesFromTheTop();
  }

  /** A link in the footer leaves the desktop frame scrolled down to it. */
  private showPagesFromTheTop(): void {
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.frame()?.nativeElement.scrollTo(0, 0));
  }
}
