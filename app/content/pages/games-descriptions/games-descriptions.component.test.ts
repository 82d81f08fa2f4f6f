/*
 * Renders the descriptions with stubbed services and compares the texts of buttons and list items.
 * Each test gets a new component from `showDescriptions`, presses buttons by name and reads the
 * page again. The definitions below are shared by the tests, so they must stay unchanged.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { BetPickService } from '../../../platform/offer/bet-pick.service';
import { TranslationsService } from '../../../platform/start-up/translations.service';
import { GamesDescriptionsComponent } from './games-descriptions.component';

/**
 * The keys join pick code and sport, as the component does when it asks for a pick.
 */
const tips = {
  '1_S': { caption: 'A', label: '$h ili $a, pa $h (%s)' },
  '2_S': { caption: 'B %s', label: 'više od %s' },
};
/**
 * The first two stand against their order numbers, so the expected texts prove the sorting. Code 9
 * has no pick and must drop out of the list.
 */
const groups = [
  { id: 2, sport: 'S', name: 'Golovi: $a', orderNumber: 2, tipTypes: [1, 9, 2] },
  { id: 1, sport: 'S', name: 'Ishod', orderNumber: 1, tipTypes: [] },
  { id: 3, sport: 'T', name: 'Pobednik', orderNumber: 1, tipTypes: [] },
];

async function showDescriptions() {
  TestBed.configureTestingModule({
    providers: [
      {
        provide: BetPickService,
        useValue: {
          data: { betPickGroupMap: new Map(groups.map((group) => [String(group.id), group])) },
          getBetPickGroupByKey: (key: string) => groups.find(({ id }) => String(id) === key),
          getBetPickByKey: (key: keyof typeof tips) => tips[key],
        },
      },
      {
        provide: TranslationsService,
        useValue: {
          // Tenis has the lower number although its only group comes last, so it must move to the
          // front.
          getSportByKey: (key: string) =>
            key === 'S' ? { name: 'Fudbal', orderNumber: 2 } : { name: 'Tenis', orderNumber: 1 },
        },
      },
      {
        provide: TranslateService,
        useValue: {
          stream: () => of({ l_game_description_home: 'domaćin', l_game_description_away: 'gost' }),
        },
      },
    ],
  });
  const fixture = TestBed.createComponent(GamesDescriptionsComponent);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  // Runs of white space become one space, so line breaks in the template do not matter.
  const texts = (selector: string) =>
    [...page.querySelectorAll(selector)].map((element) =>
      element.textContent.replace(/\s+/g, ' ').trim(),
    );
  const press = async (name: string) => {
    const buttons = [...page.querySelectorAll('button')];
    // Part of the text is enough: `Golovi` finds the button `Golovi: gost`. A name without a
    // button makes the test fail here.
    buttons.find(({ textContent }) => textContent.includes(name))!.click();
    await fixture.whenStable();
  };
  return { texts, press };
}

it('explains the picks of a market without a match, and changes no definition', async () => {
  const { texts, press } = await showDescriptions();
  expect(texts('button')).toEqual(['Tenis', 'Fudbal']);
  await press('Fudbal');
  expect(texts('button')).toEqual(['Tenis', 'Fudbal', 'Ishod', 'Golovi: gost']);
  await press('Golovi');
  // The empty special value takes its brackets along: `(%s)` leaves nothing behind.
  expect(texts('li')).toEqual(['A - domaćin ili gost, pa domaćin', 'B - više od']);
  expect(tips['1_S'].label).toBe('$h ili $a, pa $h (%s)');
});

it('keeps one sport and one market open at most', async () => {
  const { texts, press } = await showDescriptions();
  await press('Fudbal');
  await press('Golovi');
  await press('Tenis');
  expect(texts('button')).toEqual(['Tenis', 'Pobednik', 'Fudbal']);
  // Opening the sport again must not bring back the market that was open before.
  await press('Fudbal');
  expect(texts('li')).toEqual([]);
  await press('Fudbal');
  expect(texts('button')).toEqual(['Tenis', 'Fudbal']);
});
