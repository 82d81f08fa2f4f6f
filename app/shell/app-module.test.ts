import { TestBed } from '@angular/core/testing';
import { DomainService } from '../platform/base/configuration/domain.service';
import { installPhoneShell } from '../platform/native/phone-shell.fixture';
import { AppModule } from './app-module';
import { Environment } from './environment';

it.each([
  { place: 'a browser', address: `${location.origin}/ovix` },
  { place: 'an app', address: 'https://operator.example/ovix' },
])('in $place the operator answers at $address', ({ place, address }) => {
  const { OVIX_ADDRESS } = Environment;
  Environment.OVIX_ADDRESS = 'https://operator.example/ovix';
  if (place === 'an app') installPhoneShell({ platform: 'ios' });
  TestBed.configureTestingModule({ providers: AppModule.providers });

  expect(TestBed.inject(DomainService).getAddress()).toBe(address);
  Environment.OVIX_ADDRESS = OVIX_ADDRESS;
});
