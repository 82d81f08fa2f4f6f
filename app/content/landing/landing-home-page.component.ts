import { Location } from '@angular/common';
import { Component, computed, inject, Injector, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { BreadcrumbBarComponent } from '../../shared/breadcrumbs/breadcrumb-bar.component';
import { awaitedPart } from '../../shared/client-parts';
import { FooterComponent } from '../../shared/footer/footer.component';
import { NamedPlaceComponent } from '../../shared/named-place.component';
import { PageHeaderComponent } from '../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../shared/page-base/shared-page-module';
import { LandingHomeFooterComponent } from './landing-home-footer.component';
import { LandingPageBannerComponent } from './landing-page-banner.component';
import { TileToolbarComponent } from './tile-toolbar.component';

/** The first page of a visit: tiles that lead into the areas of the client, and the operator's banner. */
@Component({
  selector: 'tq-landing-home-page',
  templateUrl: './landing-home-page.component.html',
  styleUrl: './landing-home-page.component.css',
  imports: [
    BreadcrumbBarComponent,
    FooterComponent,
    LandingHomeFooterComponent,
    LandingPageBannerComponent,
    NamedPlaceComponent,
    PageHeaderComponent,
    SharedPageModule,
    TileToolbarComponent,
    TranslatePipe,
  ],
})
export class LandingHomePageComponent {
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly content = viewChild.required(IonContent);

  protected readonly isDesktop = computed(() => this.viewTypeService.isViewTypeDesktop());

  constructor() {
    this.nameLanguage(inject(Location), inject(LocaleStateService).getLocale());
    const injector = inject(Injector);
    const { data, params } = inject(ActivatedRoute).snapshot;
    const origin = String(data['origin']);
    if (!origin.startsWith('QR_')) return;
    const { pathname } = location;
    void awaitedPart(import('../../payments/qr-deposits/qr-deposits.service')).then((file) => {
      // A player who has gone on meanwhile must not be brought back. His code stays valid.
      if (location.pathname === pathname)
        void injector.get(file.QrDepositsService).open(origin, params);
    });
  }

  ionViewDidEnter(): void {
    void this.content().scrollToTop(400);
  }

  /** A link that was made from the template of a path still has "locale" in place of the language. */
  private nameLanguage(location: Location, language: string): void {
    if (location.path().startsWith('/locale')) location.replaceState(`/${language}`);
  }
}
