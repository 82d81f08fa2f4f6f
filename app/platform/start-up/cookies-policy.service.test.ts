import { TestBed } from '@angular/core/testing';
import { CookiesPolicyService } from './cookies-policy.service';

it('shows and keeps the choices made in content pages, before and after the consent', async () => {
  localStorage.clear();
  const cookiesPolicyService = TestBed.inject(CookiesPolicyService);
  const insertContent = () => {
    document.body.innerHTML = `
      <input type="checkbox" name="cookies-analytics" />
      <input type="checkbox" name="cookies-marketing" />
      <input type="checkbox" name="newsletter" />`;
    cookiesPolicyService.addCheckboxEvents();
    return [...document.querySelectorAll('input')];
  };
  const ticked = () => insertContent().map((box) => box.checked);

  expect(await cookiesPolicyService.showCookiesConsentPopup()).toBe(true);
  cookiesPolicyService.doConsent(true);
  expect(ticked()).toEqual([true, true, false]);

  insertContent()[1].click();
  expect(ticked()).toEqual([true, false, false]);
  expect(await cookiesPolicyService.showCookiesConsentPopup()).toBe(false);
});
