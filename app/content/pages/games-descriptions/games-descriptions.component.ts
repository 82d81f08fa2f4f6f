/*
 * Builds a tree of sports, market groups and picks from the operator's definitions and remembers
 * which sport and which group are open. One computed signal collects the groups and fills their
 * texts, a second one names and sorts them. Toggling writes only the two selection signals, so it
 * does not build the tree again.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { fillTemplate } from '../../../platform/offer/display-text';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { TranslationsService } from '../../../platform/start-up/translations.service';

/** A pick in words that fit every match. */
interface Tip {
  caption: string;
  label: string;
}

interface DescriptionGroup {
  /** Its key among the market groups. */
  id: string;
  name: string;
  orderNumber: number;
  tipTypes: Tip[];
}

/**
 * A missing number counts as Infinity and sorts last. Two missing ones give Infinity - Infinity,
 * which is NaN; `|| 0` makes that a tie, and the stable sort then keeps their order.
 */
const byOrder = (one: { orderNumber?: number }, other: { orderNumber?: number }) =>
  (one.orderNumber ?? Infinity) - (other.orderNumber ?? Infinity) || 0;

/** Explains the markets of every sport and their picks. */
@Component({
  selector: 'tq-games-descriptions',
  templateUrl: './games-descriptions.component.html',
  styleUrl: './games-descriptions.component.css',
})
export class GamesDescriptionsComponent {
  private readonly betPickService = inject(BetPickService);
  private readonly translationsService = inject(TranslationsService);
  /**
   * The stream emits again when the language changes, and the texts are then filled anew. The
   * empty record lets the signal be read before the first emission.
   */
  private readonly words = toSignal<Record<string, string>, Record<string, string>>(
    inject(TranslateService).stream(['l_game_description_home', 'l_game_description_away']),
    { initialValue: {} },
  );

  protected readonly selectedSport = signal<string | undefined>(undefined);
  protected readonly selectedBetPickGroup = signal<string | undefined>(undefined);

  /** Sport → its groups. Built anew whenever the operator's definitions arrive again. */
  private readonly gamesDescriptions = computed(() => {
    const descriptions = new Map<string, DescriptionGroup[]>();
    // Without definitions the loop has nothing to visit, and the result is an empty map.
    for (const key of this.betPickService.data?.betPickGroupMap.keys() ?? []) {
      const group = this.betPickService.getBetPickGroupByKey(key);
      if (!group) continue;
      const groups = descriptions.get(group.sport) ?? [];
      descriptions.set(group.sport, [...groups, this.getGameDescriptionGroup(key, group)]);
    }
    return descriptions;
  });
  protected readonly sports = computed(() =>
    [...this.gamesDescriptions()]
      .map(([key, groups]) => {
        // A sport without a record is shown by its key and, having no order number, comes last.
        const { name = key, orderNumber } = this.translationsService.getSportByKey(key) ?? {};
        // `toSorted` copies, so the arrays held by the other computed signal keep their order.
        return { key, name, orderNumber, groups: groups.toSorted(byOrder) };
      })
      .toSorted(byOrder),
  );

  toggleSport(sport: string): void {
    this.selectedSport.update((open) => (open === sport ? undefined : sport));
    // Cleared on opening as well as on closing, so no group stays selected from the sport that was
    // open before.
    this.selectedBetPickGroup.set(undefined);
  }

  toggleBetPickGroup(id: string): void {
    this.selectedBetPickGroup.update((open) => (open === id ? undefined : id));
  }

  private getGameDescriptionGroup(id: string, group: BetPickGroup): DescriptionGroup {
    const { name, orderNumber, sport, tipTypes } = group;
    // Code 1 in sport S is looked up as `1_S`, together with the key of the group. Codes without a
    // pick are left out. The filled texts go into new objects, so the service's definitions keep
    // their placeholders for other uses.
    const tips = tipTypes
      .map((code) => this.betPickService.getBetPickByKey(`${code}_${sport}`, id))
      .filter((tip) => tip !== undefined)
      .map(({ caption, label }) => ({ caption: this.fill(caption), label: this.fill(label) }));
    return { id, name: this.fill(name), orderNumber, tipTypes: tips };
  }

  /** Without a match, the sides are "home" and "away", and there is no special value. */
  private fill(template: string): string {
    return fillTemplate(template, null, this.word('home'), this.word('away'), '');
  }

  private word(side: 'home' | 'away'): string {
    return this.words()[`l_game_description_${side}`];
  }
}
