import { inject } from '@angular/core';
import { linkIn } from '../../platform/base/outside/outside-address';
import { LocaleStateService } from '../../platform/base/page/locale-state.service';
import { getRouteTranslations, translatePath } from '../../platform/base/page/route-words';
import { kioskPathTable } from './kiosk-path-table';

/** Links are written for the full client: "sr/promo/x" leads to "/sr/kiosk/promo/x" here. */
export function terminalPageFinder(): (link: string) => string | undefined {
  const localeStateService = inject(LocaleStateService);
  const pages = kioskPathTable()
    .flatMap(({ children = [] }) => children)
    .map(({ path = '' }) => path.split('/'));

  return (link) => {
    const language = localeStateService.getLocale();
    const address = linkIn(language, link);
    if (!URL.canParse(address, location.origin)) return undefined;
    const { origin, pathname, search, hash } = new URL(address, location.origin);
    const path = pathname.split('/').filter(Boolean).join('/');
    const [, ...rest] = translatePath(path, language).split('/');
    const words = rest[0] === 'kiosk' ? rest : ['kiosk', ...rest];
    const translations = getRouteTranslations(language);
    const hasPage = pages.some(
      (page) =>
        page.length === words.length &&
        page.every((word, place) =>
          word.startsWith(':') ? true : [word, translations[word]].includes(words[place]),
        ),
    );
    return origin === location.origin && path && hasPage
      ? `/${language}/${words.join('/')}${search}${hash}`
      : undefined;
  };
}
