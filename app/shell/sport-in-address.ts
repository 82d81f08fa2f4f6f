import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, merge } from 'rxjs';
import { TranslationsService } from '../platform/start-up/translations.service';
import { OfferNavService } from '../shared/offer/offer-nav.service';

/**
 * The address of a list that comes from another language, as in a link, still calls its sport by the old name. The new
 * name replaces it as soon as it has arrived. The addresses of matches stay, because their titles are kept under them.
 */
export function nameSportInAddress(): void {
  const location = inject(Location);
  const offerNavService = inject(OfferNavService);
  const translationsService = inject(TranslationsService);
  const navigations = inject(Router).events.pipe(filter((event) => event instanceof NavigationEnd));
  merge(navigations, translationsService.isSportDataReady()).subscribe(() => {
    const [path, query] = location.path().split('?');
    const roots = [offerNavService.getStartRoute(), offerNavService.navigateToLiveOffer()];
    const root = roots.find((start) => path.startsWith(`/${start}/`));
    if (!root) return;
    const [word, sport = '', ...rest] = path.slice(root.length + 2).split('/');
    const key = sport.toUpperCase();
    if (rest.includes('special') || !translationsService.getSportByKey(key)) return;
    const ownWord = offerNavService.getSportWord(key);
    if (word !== ownWord) {
      offerNavService.replaceAddress(['', root, ownWord, sport, ...rest].join('/'), query);
    }
  });
}
