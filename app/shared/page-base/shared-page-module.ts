import { RouterLink } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { NestedIonContentScrollDirective } from '../../platform/start-up/nested-ion-content-scroll.directive';
import { ScrollbarDesignDirective } from '../../platform/start-up/scrollbar-design.directive';

/** What nearly every page needs for its frame: the content area and the directives for scrolling. */
export const SharedPageModule = [
  IonContent,
  NestedIonContentScrollDirective,
  RouterLink,
  ScrollbarDesignDirective,
  TranslatePipe,
] as const;
