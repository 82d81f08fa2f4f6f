import { Directive, inject } from '@angular/core';
import { ViewTypeService } from '../../platform/base/view-type.service';
import { hasNavigationAnimations } from '../navigation-animations';

/**
 * What all layouts share. On the desktop a layout draws the frame around its pages; elsewhere it is
 * only their stack, since pages bring their own header there.
 */
@Directive()
export abstract class PageLayout {
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly animated: boolean = hasNavigationAnimations();
}
