import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Params } from '@angular/router';
import { map } from 'rxjs';

/** The word in the address that names the page. It changes when the open page goes on to another one. */
export function openedLink(): Signal<string> {
  const { params, snapshot } = inject(ActivatedRoute);
  const linkOf = (values: Params) => (values['link'] as string | undefined) ?? '';
  return toSignal(params.pipe(map(linkOf)), { initialValue: linkOf(snapshot.params) });
}
