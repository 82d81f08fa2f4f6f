import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AuthStateService } from '../base/session/auth-state.service';
import { providePlatform } from '../platform.fixture';
import { FaceService } from './face.service';

describe('FaceService', () => {
  beforeEach(() => void TestBed.configureTestingModule({ providers: [providePlatform()] }));
  afterEach(() => {
    localStorage.clear();
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });

  it.each([
    { name: 'the stored choice', stored: 'false', darkDevice: false, light: false },
    { name: 'light against a dark device', stored: 'true', darkDevice: true, light: true },
    { name: 'the device while nothing is chosen', stored: null, darkDevice: true, light: false },
    {
      name: 'the device when the choice is unreadable',
      stored: '"x"',
      darkDevice: false,
      light: true,
    },
  ])('starts with $name', ({ stored, darkDevice, light }) => {
    if (stored) localStorage.setItem('platform.theme', stored);
    vi.stubGlobal('matchMedia', () => ({ matches: darkDevice }));

    expect(TestBed.inject(FaceService).backgroundTheme).toBe(light);
  });

  it('stores a choice at once and emits each change once', () => {
    vi.stubGlobal('matchMedia', () => ({ matches: false }));
    const service = TestBed.inject(FaceService);
    const told: boolean[] = [];
    service.getBackgroundThemeFavSubject().subscribe((light) => told.push(light));

    service.addOrRemoveBackgroundThemeFavorite(false);
    service.addOrRemoveBackgroundThemeFavorite(false);

    expect(told).toEqual([true, false]);
    expect(localStorage.getItem('platform.theme')).toBe('false');
  });

  it('takes over the choice that the player made on another device', () => {
    vi.stubGlobal('matchMedia', () => ({ matches: false }));
    const service = TestBed.inject(FaceService);

    TestBed.inject(AuthStateService).start({ token: 'T', utkn: 'U', remembered: true });
    TestBed.inject(HttpTestingController)
      .expectOne(`${location.origin}/ovix/account/theme`)
      .flush({ light: false });

    expect(service.backgroundTheme).toBe(false);
  });

  it('asks again when the page was left before the answer', () => {
    vi.stubGlobal('matchMedia', () => ({ matches: false }));
    TestBed.inject(AuthStateService).start({ token: 'T', utkn: 'U', remembered: true });
    TestBed.resetTestingModule().configureTestingModule({ providers: [providePlatform()] });

    const service = TestBed.inject(FaceService);
    TestBed.inject(HttpTestingController)
      .expectOne(`${location.origin}/ovix/account/theme`)
      .flush({ light: false });

    expect(service.backgroundTheme).toBe(false);
  });

  it('keeps what the player chooses before the stored choice arrives, and sends it until it is stored', () => {
    vi.useFakeTimers();
    const service = TestBed.inject(FaceService);
    const requests = TestBed.inject(HttpTestingController);
    TestBed.inject(AuthStateService).start({ token: 'T', utkn: 'U', remembered: true });
    const reading = requests.expectOne({ method: 'GET' });

    service.addOrRemoveBackgroundThemeFavorite(false);
    expect(reading.cancelled).toBe(true);
    requests.expectOne({ method: 'POST' }).error(new ProgressEvent('offline'));
    vi.advanceTimersByTime(1000);

    expect(requests.expectOne({ method: 'POST' }).request.body).toEqual({ light: false });
    expect(service.backgroundTheme).toBe(false);
  });
});
