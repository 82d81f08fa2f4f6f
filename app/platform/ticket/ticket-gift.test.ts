import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AuthStateService } from '../base/session/auth-state.service';
import { providePlatform } from '../platform.fixture';
import { TicketGiftService } from './ticket-gift.service';

it('asks again for the gift of the next ticket when the line was cut', () => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: providePlatform() });
  TestBed.inject(AuthStateService).start({ token: 'T', utkn: 'U', remembered: true });
  const { gift } = TestBed.inject(TicketGiftService);
  const requests = TestBed.inject(HttpTestingController);
  const next = () => requests.expectOne(({ url }) => url.endsWith('/ticket/gift'));

  next().error(new ProgressEvent('error'));
  window.dispatchEvent(new Event('online'));
  next().flush({ uuid: 'G' });

  expect(gift.get()).toEqual({ uuid: 'G' });
});
