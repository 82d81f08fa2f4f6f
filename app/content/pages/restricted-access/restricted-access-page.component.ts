/*
 * Turns the word in the path into the key of a page, and the key into the title and address of a
 * content page. The result is computed, so it follows a change of link or language while the
 * component stays in place.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { routeKeyOf } from '../../../platform/base/page/route-words';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { ExternalLinkService } from '../../../platform/content/external-link.service';
import { ContentPageComponent } from '../../../shared/content-site/content-page.component';
import { openedLink } from '../../../shared/content-site/opened-link';
import { SharedPageModule } from '../../../shared/page-base/shared-page-module';

/** A single page of the content site without menu and ways on, such as the policy on cookies. */
@Component({
  selector: 'tq-restricted-access-page',
  templateUrl: './restricted-access-page.component.html',
  styleUrls: ['../reading-column.css', './restricted-access-page.component.css'],
  imports: [...SharedPageModule, ContentPageComponent],
})
export class RestrictedAccessPageComponent {
  private readonly externalLinkService = inject(ExternalLinkService);
  private readonly language = inject(TranslateService).currentLang;
  private readonly link = openedLink();
  protected readonly viewTypeService = inject(ViewTypeService);

  protected readonly page = computed(() => {
    // The word is read in the current language, so the key has to be found before the service is
    // asked. Once a language is set, this runs again.
    const key = routeKeyOf(this.link(), this.language() ?? '');
    return this.externalLinkService.getExternalLinkPageParams(key);
  });
}
