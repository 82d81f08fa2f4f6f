import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { providePlatform } from '../../platform/platform.fixture';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { slipOf } from '../../platform/ticket/slip.fixture';
import { changeMatch } from '../../platform/ticket/slip-picks';
import { FloatingTicketComponent } from './floating-ticket.component';

it('shows no odd for two bets on the same match, which may exclude each other', async () => {
  localStorage.clear();
  const unused = [MenuController, NavController].map((provide) => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({ providers: [providePlatform(), unused] });
  const slip = TestBed.inject(OpenSlip);
  slip.change(() => slipOf(100, [1.5], [2]));
  const fixture = TestBed.createComponent(FloatingTicketComponent);
  (fixture.nativeElement as HTMLElement).className = 'main-page-wrapper';
  const odd = async () => {
    await fixture.whenStable();
    const page = fixture.nativeElement as HTMLElement;
    return page.querySelector('#floating-ticket--odd')?.textContent;
  };
  expect(await odd()).toBe('3.00');

  slip.change((before) => changeMatch(before, 2, (match) => ({ ...match, mainMatchCode: 1 })));
  expect(await odd()).toBe('-');
});
