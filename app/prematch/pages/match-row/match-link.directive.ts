import { Directive, input } from '@angular/core';
import type { MatchRow } from './match-row';

/** A link from the row or card of a match to its page. */
@Directive({
  selector: 'a[tqMatchLink]',
  host: { '[attr.href]': 'row().matchPage()', '(click)': 'row().openMatchSpecial($event)' },
})
export class MatchLinkDirective {
  readonly row = input.required<MatchRow>({ alias: 'tqMatchLink' });
}
