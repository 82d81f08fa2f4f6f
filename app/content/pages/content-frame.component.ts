import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { PageHeaderComponent } from '../../shared/page-base/page-header.component';
import { SharedPageModule } from '../../shared/page-base/shared-page-module';

/**
 * The frame of a page to read: its title, on the phone in the header, and a column that is not too wide.
 * On the phone, an element with the class `tabs` stays below the header while the page scrolls.
 */
@Component({
  selector: 'tq-content-frame',
  templateUrl: './content-frame.component.html',
  styleUrls: ['./reading-column.css', './content-frame.component.css'],
  imports: [...SharedPageModule, PageHeaderComponent],
})
export class ContentFrameComponent {
  private readonly viewTypeService = inject(ViewTypeService);

  /** Already translated. */
  readonly pageTitle = input.required<string>();
  readonly showH1 = input(true);
  /** For maps and lists, which use the whole width of the desktop. */
  readonly wide = input(false, { transform: booleanAttribute });

  protected readonly isMobile = computed(() => this.viewTypeService.isViewTypeMobile());

  constructor() {
    // On the desktop, page and footer scroll together. A page that is opened from the end of another one
    // would show its end too.
    document.getElementById('content')?.scrollTo({ top: 0, behavior: 'instant' });
  }
}
