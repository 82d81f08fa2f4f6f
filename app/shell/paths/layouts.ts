import { Route } from '@angular/router';

/**
 * Each layout by name, loaded on first use. Header and footer import the path tables, so the tables must
 * not import the layouts directly.
 */
export const layouts = {
  ExternalLayoutComponent: () =>
    import('../layouts/external-layout.component').then((file) => file.ExternalLayoutComponent),
  LandingLayoutComponent: () =>
    import('../layouts/landing-layout.component').then((file) => file.LandingLayoutComponent),
  LiveLayoutComponent: () =>
    import('../layouts/live-layout.component').then((file) => file.LiveLayoutComponent),
  LobbyGameLayoutComponent: () =>
    import('../layouts/lobby-game-layout.component').then((file) => file.LobbyGameLayoutComponent),
  LobbyLayoutComponent: () =>
    import('../layouts/lobby-layout.component').then((file) => file.LobbyLayoutComponent),
  MainLayoutComponent: () =>
    import('../layouts/main-layout.component').then((file) => file.MainLayoutComponent),
  OfferLayoutComponent: () =>
    import('../layouts/offer-layout.component').then((file) => file.OfferLayoutComponent),
  ProfileLayoutComponent: () =>
    import('../layouts/profile-layout.component').then((file) => file.ProfileLayoutComponent),
  PromoLayoutComponent: () =>
    import('../layouts/promo-layout.component').then((file) => file.PromoLayoutComponent),
  RegistrationLayoutComponent: () =>
    import('../layouts/registration-layout.component').then(
      (file) => file.RegistrationLayoutComponent,
    ),
  ResultsLayoutComponent: () =>
    import('../layouts/results-layout.component').then((file) => file.ResultsLayoutComponent),
  TournamentLayoutComponent: () =>
    import('../layouts/tournament-layout.component').then((file) => file.TournamentLayoutComponent),
} satisfies Record<string, Route['loadComponent']>;
