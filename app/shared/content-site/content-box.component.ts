import { Location } from '@angular/common';
import { Component, inject, input, OnInit } from '@angular/core';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { ExternalLinkService } from '../../platform/content/external-link.service';
import { firstScreenStands } from '../after-first-screen';
import { contentPageName, nameGame } from './content-page-name';
import { ContentPageComponent } from './content-page.component';

/** The operator's own text on a page of the client, if the content site has one for its address. */
@Component({
  selector: 'tq-content-box',
  template: `
    @defer (when firstScreenStands()) {
      <tq-content-page optional [address]="address" [adapt]="adapt" />
    }
  `,
  styleUrl: './content-box.component.css',
  imports: [ContentPageComponent],
})
export class ContentBoxComponent implements OnInit {
  private readonly externalLinkService = inject(ExternalLinkService);
  private readonly page = inject(Location).path();
  private readonly language = inject(LocaleStateService).getLocale();

  /** On the page of a game, the text can contain the name of that game. */
  readonly isGame = input(false);

  protected readonly firstScreenStands = firstScreenStands;
  protected address = '';

  ngOnInit(): void {
    const { url } = this.externalLinkService.getExternalLinkPageParams('promo');
    const name = contentPageName(this.page, this.language, this.isGame());
    this.address = url && url + encodeURIComponent(name);
  }

  protected readonly adapt = (markup: string): string =>
    this.isGame() ? nameGame(markup, this.language, this.page) : markup;
}
