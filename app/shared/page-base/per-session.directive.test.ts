import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { providePlatform } from '../../platform/platform.fixture';
import { PerSessionDirective } from './per-session.directive';

@Component({
  template: `
    <input *tqPerSession />
    <ng-template tqPerSession [alsoLoggedOut]="isPublic()"><output>public</output></ng-template>
  `,
  imports: [PerSessionDirective],
})
class PageComponent {
  readonly isPublic = signal(true);
}

it('draws the content of a page anew for the next player, and none without one', async () => {
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  const authStateService = TestBed.inject(AuthStateService);
  const logIn = (token: string) => authStateService.start({ token, utkn: token, remembered: true });
  logIn('first');
  const fixture = TestBed.createComponent(PageComponent);
  const page = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  page.querySelector('input')!.value = 'typed by the first player';

  logIn('second');
  await fixture.whenStable();
  expect(page.querySelector('input')!.value).toBe('');

  authStateService.end();
  await fixture.whenStable();
  expect(page.querySelector('input')).toBeNull();
  expect(page.textContent).toContain('public');
});
