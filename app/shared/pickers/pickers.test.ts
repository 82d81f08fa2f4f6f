import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { provideTranslateService } from '@ngx-translate/core';
import { DropdownWithSearchComponent } from './dropdown-with-search.component';
import { PopoverWithSearchComponent } from './popover-with-search.component';

const toOptions = (labels: string[]) => labels.map((label) => ({ value: `id of ${label}`, label }));

/** Lets time pass, and one frame more, in which the page draws what has changed. */
async function pass(ms: number): Promise<void> {
  await vi.advanceTimersByTimeAsync(ms + 17);
}

async function show<T>(component: Type<T>, labels: string[], inputs: Record<string, unknown> = {}) {
  const dismiss = vi.fn();
  const dialog = { dismiss, addEventListener: vi.fn() };
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: IonModalToken, useValue: dialog }],
  });
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries({ options: toOptions(labels), ...inputs })) {
    fixture.componentRef.setInput(name, value);
  }
  await pass(0);
  const element = fixture.nativeElement as HTMLElement;
  const rows = () =>
    [...element.querySelectorAll('[role="radiogroup"] :is(.letter, label)')].map((row) =>
      row.textContent.trim(),
    );
  const type = async (text: string, pause = 250) => {
    const field = element.querySelector<HTMLInputElement>('input[type="search"]')!;
    field.value = text;
    field.dispatchEvent(new Event('input'));
    await pass(pause);
  };
  const press = async (text: string) => {
    const places = [...element.querySelectorAll<HTMLElement>('label, button')];
    places.find((place) => place.textContent.trim() === text)!.click();
    // A sooner press on something else would be the second half of a double click.
    await pass(300);
  };
  const selected = () => element.querySelector('.radio-row.selected')?.textContent.trim();
  return { instance: fixture.componentInstance, dismiss, rows, type, press, selected };
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each([
  { name: 'Serbian order', labels: ['Sombor', 'Šabac', 'Senta'], rows: 'S Senta Sombor Š Šabac' },
  { name: 'letters by case', labels: ['Beta', 'alfa', 'Alfa'], rows: 'A alfa A Alfa B Beta' },
])('lists the options by letter: $name', async ({ labels, rows }) => {
  const picker = await show(DropdownWithSearchComponent, labels);

  expect(picker.rows().join(' ')).toBe(rows);
});

it.each([
  { query: 'no ga', found: ['North Gate'] },
  { query: 'gate north', found: ['North Gate'] },
  { query: 'gate south', found: [] },
  { query: 'NORTH', found: ['North Gate', 'Northolt'] },
  { query: 'nis', found: ['Niš'] },
  { query: '--', found: ['Niš', 'North Gate', 'Northolt'] },
])('finds $found for "$query"', async ({ query, found }) => {
  const { type, rows } = await show(DropdownWithSearchComponent, ['Northolt', 'Niš', 'North Gate']);

  await type(query);

  expect(rows().filter((row) => row !== 'N')).toEqual(found);
});

it('searches once the player has stopped typing', async () => {
  const { type, rows } = await show(DropdownWithSearchComponent, ['Bor', 'Niš']);
  await type('n', 200);
  await type('ni', 200);
  expect(rows()).toEqual(['B', 'Bor', 'N', 'Niš']);
  await pass(50);
  expect(rows()).toEqual(['N', 'Niš']);
});

it('draws the selected option of a long list, and finds what it has not drawn', async () => {
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  const labels = Array.from({ length: 200 }, (_, place) => `Ulica ${place}`);
  const { rows, selected, type } = await show(DropdownWithSearchComponent, labels, {
    selectedOptionValue: 'id of Ulica 99',
  });
  await pass(100);

  expect(selected()).toBe('Ulica 99');
  expect(rows()).not.toContain('Ulica 150');
  await type('150');
  expect(rows()).toEqual(['U', 'Ulica 150']);
});

it('tells the page of every tap, also on the selected option', async () => {
  const { instance, press, selected } = await show(DropdownWithSearchComponent, ['Bor', 'Niš'], {
    type: 'city',
  });
  const told = vi.fn();
  instance.handleChange.subscribe(told);

  await press('Niš');
  await press('Niš');

  expect(told.mock.calls).toEqual(Array(2).fill([{ optionValue: 'id of Niš', type: 'city' }]));
  expect(selected()).toBe('Niš');
});

it.each([
  {
    name: '"OK" returns the selected option',
    showButtons: true,
    taps: ['Bor', 'Niš', 'global.ok'],
    result: 'id of Niš',
  },
  {
    name: '"Cancel" returns nothing',
    showButtons: true,
    taps: ['Bor', 'global.cancel'],
    result: null,
  },
  {
    name: 'without buttons the first tap returns its option',
    showButtons: false,
    taps: ['Bor'],
    result: 'id of Bor',
  },
])('closes the dialog: $name', async ({ showButtons, taps, result }) => {
  const { press, dismiss } = await show(PopoverWithSearchComponent, ['Bor', 'Niš'], {
    showButtons,
  });

  for (const tap of taps) {
    expect(dismiss).not.toHaveBeenCalled();
    await press(tap);
  }

  expect(dismiss).toHaveBeenCalledExactlyOnceWith(result);
});
