import { Component } from '@angular/core';
import { LeaguesNoteComponent } from '../offer-tree/leagues-note.component';
import { PhoneLeagueRowComponent } from '../phone-tree/phone-league-row.component';
import { PhoneSectionComponent } from '../phone-tree/phone-section.component';
import { PromoGroups } from './promo-groups';

/** The leagues of a promo tag, as a section among the lists of the phone. */
@Component({
  selector: 'tq-promo-groups-container',
  templateUrl: './promo-groups-container.component.html',
  styleUrl: './promo-groups-container.component.css',
  host: { '[class.to-come]': '!list().get() && !list().hasFailed()' },
  imports: [PhoneLeagueRowComponent, PhoneSectionComponent, LeaguesNoteComponent],
})
export class PromoGroupsContainerComponent extends PromoGroups {}
