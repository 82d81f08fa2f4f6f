import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { getRouteTranslations } from '../../platform/base/page/route-words';

/**
 * A page of the offer has one address: with "ponuda" in Serbian, and with the key of its sport in small letters.
 * Links that write "offer" or a key in capital letters lead there.
 */
export const OneAddressGuard: CanActivateFn = ({ params }, { url }) => {
  const words = getRouteTranslations(inject(LocaleStateService).getLocale());
  const { sportName, sport } = params as Record<string, string | undefined>;
  // On the page of a match, "sport" is a name.
  const key = sportName !== undefined && /^\w*[A-Z]\w*$/.test(sport ?? '') ? sport : undefined;
  const [path, ...query] = url.split('?');
  const shown = path
    .split('/')
    .map((word) =>
      word === key ? word.toLowerCase() : word === 'offer' ? (words[word] ?? word) : word,
    )
    .join('/');
  return shown === path || inject(Router).parseUrl([shown, ...query].join('?'));
};
