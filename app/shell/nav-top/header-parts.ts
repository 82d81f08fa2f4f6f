export { HeaderGiftsComponent } from './header-gifts/header-gifts.component';
export { HeaderNoticesComponent } from './header-notices/header-notices.component';
export { HeaderUserComponent } from './header-user/header-user.component';
