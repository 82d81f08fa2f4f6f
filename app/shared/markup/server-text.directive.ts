import { computed, Directive, input } from '@angular/core';
import { serverText } from './server-text';

/** Shows a text from the server as plain text with its line breaks. */
@Directive({
  selector: '[tqServerText]',
  host: { '[textContent]': 'text()', '[style.white-space]': '"pre-line"' },
})
export class ServerTextDirective {
  readonly tqServerText = input.required<string | null | undefined>();

  protected readonly text = computed(() => serverText(this.tqServerText()));
}
