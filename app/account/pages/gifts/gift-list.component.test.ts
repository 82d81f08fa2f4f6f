/*
 * Renders a list with a single gift and compares its button with a table, once with the setting
 * that holds gifts back switched off and once with it on. The helper showButton puts the button's
 * text, its disabled state and the notice about identity into one string, so each row can state
 * both results side by side. The setting lives in a global object, which is emptied after each
 * case.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Gift } from '../../../platform/account/gift-records';
import { GlobalConfig } from '../../../platform/base/configuration/global-config';
import { providePlatform } from '../../../platform/platform.fixture';
import { InAppBrowserService } from '../../../shared/links/in-app-browser.service';
import { NavService } from '../../../shared/links/nav.service';
import { GiftListComponent } from './gift-list.component';
import { GiftPlaceService } from './gift-place.service';

/**
 * An activated gift whose only bonus has an fsCampaignId can still be used, so its button says
 * 'gift.activate' and not 'gift.activated'.
 */
const spins = { status: 'ACTIVATED', bonuses: [{ id: 1, title: 'Spins', fsCampaignId: 'x' }] };

/** Shows the gift to a player whose identity is not verified, and tells what its button says and for what it waits. */
async function showButton(gift: object, isHeld: boolean): Promise<string> {
  // This has to come before the component is created, which reads the setting once, while its
  // fields are initialised.
  GlobalConfig.icParams['disableGiftActivationUntilUserIsVerified'] = String(isHeld);
  // No button is pressed in these cases, so empty objects do for the services that would open
  // something.
  TestBed.configureTestingModule({
    providers: [
      ...providePlatform(),
      { provide: Router, useValue: { url: '/' } },
      { provide: InAppBrowserService, useValue: {} },
      { provide: NavService, useValue: {} },
      { provide: GiftPlaceService, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(GiftListComponent);
  // The gift of the row is spread last, so its own status or targetUrl replaces the default.
  const shown = { uuid: 'g', name: 'Gift', status: 'GRANTED', targetUrl: null, ...gift } as Gift;
  fixture.componentRef.setInput('gifts', [shown]);
  // The component holds gifts back for a known player with any documentStatus but 1. Without a
  // player it would hold none.
  fixture.componentRef.setInput('userInfo', { documentStatus: 0 });
  await fixture.whenStable();
  const card = fixture.nativeElement as HTMLElement;
  const button = card.querySelector<HTMLButtonElement>('.btn')!;
  const reason = card.textContent.includes('gift.awaits_identity') ? ' until verified' : '';
  // A held gift of type BT, for example, gives 'gift.activate, disabled until verified'.
  return button.textContent.trim() + (button.disabled ? ', disabled' : '') + reason;
}

describe('GiftListComponent', () => {
  afterEach(() => (GlobalConfig.icParams = {}));

  // With the same spins, PB is held and B is not. EG ignores the setting: it needs both a
  // targetUrl and an extGiftRef, and without them it is disabled but shows no notice.
  it.each<{ gift: object; free: string; held: string }>([
    {
      gift: { giftType: 'BT' },
      free: 'gift.activate',
      held: 'gift.activate, disabled until verified',
    },
    {
      gift: { giftType: 'R' },
      free: 'gift.activate',
      held: 'gift.activate, disabled until verified',
    },
    {
      gift: { giftType: 'R', targetUrl: '/wheel' },
      free: 'casino.playNow',
      held: 'casino.playNow, disabled until verified',
    },
    { gift: { giftType: 'PB' }, free: 'gift.activate', held: 'gift.activate' },
    {
      gift: { giftType: 'PB', ...spins },
      free: 'gift.activate',
      held: 'gift.activate, disabled until verified',
    },
    { gift: { giftType: 'B', ...spins }, free: 'gift.activate', held: 'gift.activate' },
    {
      gift: { giftType: 'B', status: 'ACTIVATED' },
      free: 'gift.activated, disabled',
      held: 'gift.activated, disabled',
    },
    {
      gift: { giftType: 'EG', targetUrl: 'https://partner.example' },
      free: 'global.sign_in, disabled',
      held: 'global.sign_in, disabled',
    },
    {
      gift: { giftType: 'EG', targetUrl: 'https://partner.example', extGiftRef: '1' },
      free: 'global.sign_in',
      held: 'global.sign_in',
    },
  ])('$gift has the button "$free", for unverified players "$held"', async (row) => {
    expect(await showButton(row.gift, false)).toBe(row.free);
    // The TestBed cannot be configured again once it has created a component, so it is reset
    // between the two runs.
    TestBed.resetTestingModule();
    expect(await showButton(row.gift, true)).toBe(row.held);
  });
});
