import { HttpClient } from '@angular/common/http';
import { Component, ElementRef, inject, input, OnInit, ViewEncapsulation } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, firstValueFrom, of } from 'rxjs';
import type { ContentPage } from '../../platform/content/content-page';
import { ExternalLinkService } from '../../platform/content/external-link.service';
import { LocaleStateService } from '../../platform/base/locale-state.service';
import { contentPageName, nameGame } from './content-page-name';

/** The operator's own text on a page of the client, if the content site has one for its address. */
@Component({
  selector: 'tq-content-box',
  template: '',
  styleUrl: './content-box.component.css',
  // The styles must also reach the operator's markup, which has no attributes of this component.
  encapsulation: ViewEncapsulation.None,
})
export class ContentBoxComponent implements OnInit {
  private readonly place = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly http = inject(HttpClient);
  private readonly router = inject(Router);
  private readonly externalLinkService = inject(ExternalLinkService);
  private readonly localeStateService = inject(LocaleStateService);

  /** On the page of a game, the text can contain the name of that game. */
  readonly isGame = input(false);

  ngOnInit(): void {
    void this.fill();
  }

  private async fill(): Promise<void> {
    const { url } = this.externalLinkService.getExternalLinkPageParams('promo');
    if (!url) return;
    const [address, language] = [this.router.url, this.localeStateService.getLocale()];
    const name = encodeURIComponent(contentPageName(address, language, this.isGame()));
    const pages = await firstValueFrom(
      // When the text does not arrive, the page is shown without it.
      this.http.get<ContentPage[] | null>(url + name).pipe(catchError(() => of(null))),
    );
    const markup = pages?.[0]?.content?.rendered;
    if (!markup) return;
    const { cleanMarkup } = await import('../../platform/base/clean-markup');
    const text = this.isGame() ? nameGame(markup, language, address) : markup;
    this.place.replaceChildren(cleanMarkup(text));
  }
}
