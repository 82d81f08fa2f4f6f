import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../configuration/global-config';
import { CookiesPolicyService } from './cookies-policy.service';

const trackers = ['tagManager', 'sportradar', 'clickDimension'] as const;

/** A visitor of an operator who asks for consent. `openPolicy` puts its boxes on the screen. */
function visit(showCookiesConsent = 'true') {
  localStorage.clear();
  document.body.replaceChildren();
  GlobalConfig.icParams = { showCookiesConsent };
  const cookiesPolicyService = TestBed.inject(CookiesPolicyService);
  const openPolicy = () => {
    document.body.innerHTML = `
      <input type="checkbox" name="cookies-statistics" />
      <input type="checkbox" name="cookies-marketing" />
      <input type="checkbox" name="newsletter" />`;
    cookiesPolicyService.addCheckboxEvents();
    return [...document.querySelectorAll('input')];
  };
  const allowed = () => trackers.filter((tracker) => cookiesPolicyService.allows(tracker));
  return { cookiesPolicyService, openPolicy, allowed };
}

describe('the choice about cookies', () => {
  afterEach(() => {
    GlobalConfig.icParams = {};
    document.body.replaceChildren();
  });

  it('is a "yes" to everything when the visitor agrees without the policy, until he changes it', async () => {
    const { cookiesPolicyService, openPolicy, allowed } = visit();
    expect(await cookiesPolicyService.showCookiesConsentPopup()).toBe(true);
    expect(allowed()).toEqual([]);

    cookiesPolicyService.doConsent(true);
    expect(allowed()).toEqual(trackers);
    expect(openPolicy().map(({ checked }) => checked)).toEqual([true, true, false]);

    openPolicy()[1].click();
    expect(openPolicy().map(({ checked }) => checked)).toEqual([true, false, false]);
    expect(allowed()).toEqual(['tagManager']);
    expect(await cookiesPolicyService.showCookiesConsentPopup()).toBe(false);
  });

  it('has the boxes as they are when the visitor agrees beside the policy', () => {
    const { cookiesPolicyService, openPolicy, allowed } = visit();
    openPolicy();
    expect(allowed()).toEqual([]);

    cookiesPolicyService.doConsent(true);
    expect(allowed()).toEqual([]);
  });

  it('lets a waiting tracker in at once, and only the one that is allowed', () => {
    const { cookiesPolicyService, openPolicy } = visit();
    const started: string[] = [];
    for (const tracker of trackers) {
      cookiesPolicyService.whenAllowed(tracker).subscribe(() => started.push(tracker));
    }

    openPolicy()[0].click();
    expect(started).toEqual(['tagManager']);
  });

  it('is not asked for where the operator does not want it, but a "no" in the policy counts', async () => {
    const { cookiesPolicyService, openPolicy, allowed } = visit('false');
    expect(await cookiesPolicyService.showCookiesConsentPopup()).toBe(false);
    expect(allowed()).toEqual(trackers);
    expect(openPolicy().map(({ checked }) => checked)).toEqual([true, true, false]);

    openPolicy()[0].click();
    expect(allowed()).toEqual(['sportradar', 'clickDimension']);
  });
});
