import { Routes } from '@angular/router';
import { layout, page } from './path-entries';

const landingLayout = () =>
  import('../layouts/landing-layout.component').then((file) => file.LandingLayoutComponent);

/** The paths of the web and phone client. */
export const fullPathTable = (): Routes => [
  layout(landingLayout, [
    { path: '', pathMatch: 'full', redirectTo: 'home' },
    page('home', 'LandingHomeModule', { origin: 'HOME' }),
  ]),
  { path: '**', redirectTo: 'locale' },
];
