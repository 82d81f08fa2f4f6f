import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';
import { AuthError, LoginService } from '../../platform/account/login.service';
import { providePlatform } from '../../platform/platform.fixture';
import { DialogService } from '../dialogs/dialog.service';
import { LoginHandlerService, StartPageRouteToken } from './login-handler.service';

function setUp(startPage = '/sr/uzivo') {
  const errors = new Subject<AuthError>();
  const logins = new Subject<{ redirectUrl?: string } | null>();
  const openAlert = vi.fn();
  const visited: string[] = [];
  const visit = (path: string) => visited.push(path);
  TestBed.configureTestingModule({
    providers: [
      providePlatform(),
      {
        provide: LoginService,
        useValue: {
          authErrorObservable: () => errors,
          authProcessFinishedObservable: () => logins,
          logoutProcessFinishedObservable: () => new Subject(),
          getFcmObservable: () => new Subject(),
          ticketNotificationModalObservable: () => new Subject(),
        },
      },
      { provide: DialogService, useValue: { openAlert } },
      { provide: NavController, useValue: { navigateBack: visit, navigateForward: visit } },
      { provide: StartPageRouteToken, useValue: () => startPage },
    ],
  });
  TestBed.inject(LoginHandlerService).init();
  return { errors, logins, openAlert, visited };
}

describe('LoginHandlerService', () => {
  // Keeps the dialogs from being loaded ahead.
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it.each([
    { status: '', alerts: 1 },
    { status: '2', alerts: 1 },
    { status: '1', alerts: 0 },
  ])('answers the error "$status" with $alerts alerts', ({ status, alerts }) => {
    const { errors, openAlert } = setUp();

    errors.next({ errorStatus: status, title: 'Prijava', message: 'Pogrešna lozinka' });

    expect(openAlert).toHaveBeenCalledTimes(alerts);
  });

  it.each([
    { redirectUrl: undefined, startPage: '/sr/uzivo', ends: ['/sr/uzivo'] },
    { redirectUrl: undefined, startPage: '', ends: [] },
    { redirectUrl: '/sr/qr-voucher/7', startPage: '/sr/uzivo', ends: ['/sr/qr-voucher/7'] },
    { redirectUrl: 'sr/qr-voucher/7', startPage: '/sr/uzivo', ends: ['sr/qr-voucher/7'] },
    { redirectUrl: 'https://evil.example/', startPage: '/sr/uzivo', ends: ['/sr/uzivo'] },
    { redirectUrl: '//evil.example/', startPage: '/sr/uzivo', ends: ['/sr/uzivo'] },
    { redirectUrl: 'javascript:alert(1)', startPage: '/sr/uzivo', ends: ['/sr/uzivo'] },
  ])(
    'leads to $ends after a login for "$redirectUrl"',
    async ({ redirectUrl, startPage, ends }) => {
      const { logins, visited } = setUp(startPage);

      logins.next({ redirectUrl });
      await Promise.resolve();

      expect(visited).toEqual(ends);
    },
  );
});
