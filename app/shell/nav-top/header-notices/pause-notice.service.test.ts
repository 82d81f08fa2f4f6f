import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { providePlatform } from '../../../platform/platform.fixture';
import { PauseNoticeService } from './pause-notice.service';

const settled = () => new Promise((resolve) => setTimeout(resolve));

it('an answer that comes late does not show the pause of one player to the next', async () => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: providePlatform() });
  const service = TestBed.inject(PauseNoticeService);
  const authStateService = TestBed.inject(AuthStateService);
  const requests = TestBed.inject(HttpTestingController);
  const logIn = (token: string) => {
    authStateService.start({ token, utkn: '', remembered: true });
    return requests.expectOne(({ url }) => url.endsWith('/account/pause'));
  };

  const first = logIn('paused');
  logIn('other').flush(null);
  await settled();
  first.flush({ isPaused: true, message: 'Pauza' });
  await settled();

  expect(service.getMessage()).toBe('');
});
