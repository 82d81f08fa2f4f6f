import { Component, computed, inject, input } from '@angular/core';
import { ExternalLinkService } from '../../../platform/content/external-link.service';
import { ContentPageComponent } from '../../../shared/content-site/content-page.component';

/** A page of the content site inside a dialog, for example the rules of a tournament. */
@Component({
  selector: 'tq-external-link',
  template: '<tq-content-page [address]="address()" />',
  imports: [ContentPageComponent],
})
export class ExternalLinkComponent {
  private readonly externalLinkService = inject(ExternalLinkService);

  /** The page's word in paths. It counts when the page has no address of its own. */
  readonly link = input.required<string>();
  /** The page's own address on the content site. */
  readonly url = input<string>();

  protected readonly address = computed(() => {
    const url = this.url();
    return url
      ? this.externalLinkService.transformToWPUrl(url)
      : this.externalLinkService.getExternalLinkPageParams(this.link()).url;
  });
}
