import { Directive, input } from '@angular/core';
import type { MatchRow } from './match-row';

/** Leads from a row or a card to the page of its match. */
@Directive({
  selector: 'a[tqMatchLink]',
  host: { '[attr.href]': 'row().matchPage()', '(click)': 'row().openMatchSpecial($event)' },
})
export class MatchLinkDirective {
  readonly row = input.required<MatchRow>({ alias: 'tqMatchLink' });
}
