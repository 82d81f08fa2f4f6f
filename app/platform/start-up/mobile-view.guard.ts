import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { BaseRoutes } from '../base/page/base-routes';
import { ViewTypeService } from '../base/page/view-type.service';

/** For pages that exist only on the phone. The desktop shows their content beside other pages. */
export const MobileViewGuard: CanActivateFn = () =>
  inject(ViewTypeService).isViewTypeMobile() || inject(Router).parseUrl(BaseRoutes.HOME);
