import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { WebsocketService } from '../feed/websocket.service';
import { MessageUtilService } from '../requests/message-util.service';
import { applyConfiguration, overrideConfiguration } from './configuration';
import { DomainService } from './domain.service';
import { GlobalConfig } from './global-config';
import { ParametersService } from './parameters.service';
import { textOf } from './settings';

const refreshMs = 5 * 60_000 + 1;
const pushed = new Subject<object>();

function start() {
  applyConfiguration({
    icParams: { company: 'SorvanQwel', enable_lmt: 'true' },
    parameterValueMap: { B_VALUTA: { value: 'din' } },
  });
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DomainService, useValue: { getAddress: () => '/ovix' } },
      { provide: WebsocketService, useValue: { messages: () => pushed } },
    ],
  });
  const service = TestBed.inject(ParametersService);
  const updated = vi.fn();
  service.coParametersUpdated.subscribe(updated);
  return { service, updated, http: TestBed.inject(HttpTestingController) };
}

describe('ParametersService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('refreshes in place with one request and keeps what the client has set itself', () => {
    const { service, updated, http } = start();
    const { icParams } = GlobalConfig;
    overrideConfiguration(icParams, 'lastActivity.throttleTime.minutes', '5');

    service.updateCoParameters();
    service.updateIcParams();
    vi.runOnlyPendingTimers();
    http.expectOne('/ovix/configuration.json').flush({
      icParams: { company: 'Novi', 'lastActivity.throttleTime.minutes': '1' },
      parameterValueMap: { B_VALUTA: { value: 'EUR' } },
    });

    expect(icParams).toEqual({ company: 'Novi', 'lastActivity.throttleTime.minutes': '5' });
    expect(updated).toHaveBeenCalledTimes(1);
    service.setCcy();
    expect(GlobalConfig.ccyForDisplay).toBe('EUR');
  });

  it('goes on refreshing after a failure', () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    const { service, updated, http } = start();
    service.initParametersUpdate();
    service.initParametersUpdate();

    vi.advanceTimersByTime(refreshMs);
    for (let attempt = 1; attempt <= 4; attempt++) {
      http.expectOne('/ovix/configuration.json').error(new ProgressEvent('error'));
      vi.advanceTimersByTime(2000);
    }
    vi.advanceTimersByTime(refreshMs);
    http.expectOne('/ovix/configuration.json').flush({ icParams: {} });

    expect(updated).toHaveBeenCalledTimes(1);
  });

  it('reports a new application version when the parameter contains it', () => {
    const { service } = start();
    const versions: unknown[] = [];
    service.parametersUpdateSubject.subscribe((text) => {
      const { key, value } = TestBed.inject(MessageUtilService).decodeMessage(
        JSON.parse(text) as object,
      );
      versions.push([key, value, textOf('OVIX2_ANDROID_VERSION')]);
    });

    pushed.next({ key: 1944, name: 'OVIX2_ANDROID_VERSION', value: '20.26.10' });

    expect(versions).toEqual([[1944, '20.26.10', '20.26.10']]);
  });
});
