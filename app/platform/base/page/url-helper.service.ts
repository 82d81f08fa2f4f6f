import { Service } from '@angular/core';

@Service()
export class UrlHelperService {
  /** The address without one of its query parameters. Nothing else in it changes. */
  removeURLParameter(address: string, name: string): string {
    const [, path, query, fragment] = /^([^?#]*)(?:\?([^#]*))?(#.*)?$/s.exec(address) ?? [];
    if (query === undefined) return address;
    const kept = query.split('&').filter((pair) => !new URLSearchParams(pair).has(name));
    return path + (kept.length > 0 ? `?${kept.join('&')}` : '') + (fragment ?? '');
  }
}
