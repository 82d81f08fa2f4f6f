import { Directive, inject } from '@angular/core';
import { ViewTypeService } from '../../platform/base/page/view-type.service';
import { hasNavigationAnimations } from '../navigation-animations';

/**
 * What all layouts share. On the desktop a layout draws the frame around its pages. On the phone it only
 * holds the stack of pages, because each page brings its own header there.
 */
@Directive()
export abstract class PageLayout {
  protected readonly viewTypeService = inject(ViewTypeService);
  protected readonly animated: boolean = hasNavigationAnimations();
}
