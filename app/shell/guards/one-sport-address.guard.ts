import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';

/** A sport has one address, with its key in small letters. Links that write it in capital letters lead there. */
export const OneSportAddressGuard: CanActivateFn = ({ params }, { url }) => {
  const sport = params['sport'] as string;
  if (!/^\w*[A-Z]\w*$/.test(sport)) return true;
  const [path, ...query] = url.split('?');
  const words = path.split('/').map((word) => (word === sport ? sport.toLowerCase() : word));
  return inject(Router).parseUrl([words.join('/'), ...query].join('?'));
};
