import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { PlayerReply } from '../../platform/account/player-records';
import { UserInfoService } from '../../platform/account/user-info.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { providePlatform } from '../../platform/platform.fixture';
import { OpenSlip } from '../../platform/ticket/open-slip';
import { slipOf } from '../../platform/ticket/slip.fixture';
import { SlipOddsService } from '../../platform/ticket/slip-odds.service';
import { BetPlacingService } from './bet-placing.service';
import { ContentTicketComponent } from './content-ticket/content-ticket.component';
import { NavBottomTicketComponent } from './nav-bottom-ticket/nav-bottom-ticket.component';

@Component({
  template: '<tq-content-ticket /><tq-nav-bottom-ticket />',
  imports: [ContentTicketComponent, NavBottomTicketComponent],
})
class SlipComponent {}

/** Shows a ticket with these odds of each match. */
export async function showSlip(...matches: number[][]) {
  localStorage.clear();
  const unused = [MenuController, NavController].map((provide) => ({ provide, useValue: {} }));
  TestBed.configureTestingModule({ providers: [providePlatform(), unused] });
  const fixture = TestBed.createComponent(SlipComponent);
  const find = (selector: string) =>
    (fixture.nativeElement as HTMLElement).querySelector<HTMLButtonElement>(selector);
  const slip = TestBed.inject(OpenSlip);
  slip.change(() => slipOf(100, ...matches));
  await fixture.whenStable();
  return { fixture, find, slip };
}

/** Shows the slip to a player who is logged in and can place it: no status means a finished registration. */
export async function showPlayersSlip(...odds: number[]) {
  const loggedIn = vi.spyOn(AuthStateService.prototype, 'isAuthenticated').mockReturnValue(true);
  onTestFinished(() => loggedIn.mockRestore());
  const shown = await showSlip(...odds.map((odd) => [odd]));
  const reply = { userInfo: { uuid: 'ana' }, homePage: null } as PlayerReply;
  TestBed.inject(UserInfoService).accept(reply);
  const changeOdds = async (...newOdds: number[]) => {
    const updates = newOdds.map((odd, place) => ({ matchCode: place + 1, pickCode: 11, odd }));
    TestBed.inject(SlipOddsService).take(updates);
    await shown.fixture.whenStable();
  };
  await shown.fixture.whenStable();
  const place = vi.spyOn(TestBed.inject(BetPlacingService), 'place').mockResolvedValue();
  return { ...shown, place, changeOdds };
}
