import { HTTP_INTERCEPTORS, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider } from '@angular/core';
import { provideTranslateService } from '@ngx-translate/core';
import { DomainService } from './start-up/domain.service';
import { LocaleStateService } from './start-up/locale-state.service';
import { PlatformHttpInterceptor } from './start-up/platform-http-interceptor';

const addresses = {
  OVIX_ADDRESS: '/ovix',
  OVIX2_MOBILE_ADDRESS: '/',
  REST_API_ADDRESS: '/restapi',
  FACE_ADDRESS: '/face-rdc',
};

/** The platform layer of the client for unit tests; `HttpTestingController` plays the operator. */
export function providePlatform(): (Provider | EnvironmentProviders)[] {
  return [
    provideHttpClient(withInterceptorsFromDi()),
    provideHttpClientTesting(),
    provideTranslateService(),
    { provide: HTTP_INTERCEPTORS, useClass: PlatformHttpInterceptor, multi: true },
    { provide: DomainService, useFactory: () => new DomainService(addresses, true) },
    { provide: LocaleStateService, useValue: { getLocale: () => 'sr' } },
  ];
}
