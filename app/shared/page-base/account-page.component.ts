import { booleanAttribute, Component, effect, inject, input } from '@angular/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { MetaService } from '../../platform/start-up/meta.service';
import { DialogService } from '../dialogs/dialog.service';
import { PageHeaderComponent } from './page-header.component';
import { SharedPageModule } from './shared-page-module';

/**
 * The frame of the account and bank pages: on the phone the header with title and way back, on the desktop
 * the title row. The page puts its content inside.
 */
@Component({
  selector: 'tq-account-page',
  templateUrl: './account-page.component.html',
  styleUrl: './account-page.component.css',
  imports: [...SharedPageModule, PageHeaderComponent],
})
export class AccountPageComponent {
  protected readonly viewTypeService = inject(ViewTypeService);

  /** Already translated. */
  readonly pageTitle = input.required<string>();
  /** Icon class before the title on the desktop. */
  readonly icon = input('icon-profile--dark');
  /** Icon class before the title on the phone; empty for a page without one. */
  readonly phoneIcon = input('icon-profile--dark');
  /** For lists and tables: the content fills the whole column. */
  readonly wide = input(false, { transform: booleanAttribute });

  constructor() {
    // Loads the code of messages now, so that a player who loses the connection can still be told.
    inject(DialogService)
      .prepare()
      .catch(() => undefined);
    const metaService = inject(MetaService);
    effect(() => metaService.nameChoice([this.pageTitle()]));
  }
}
