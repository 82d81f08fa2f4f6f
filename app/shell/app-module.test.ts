import { TestBed } from '@angular/core/testing';
import { NativeBridge } from '../platform/native/native-bridge';
import { DomainService } from '../platform/base/domain.service';
import { AppModule } from './app-module';
import { Environment } from './environment';

it.each([
  { platform: 'web', address: `${location.origin}/ovix` },
  { platform: 'ios', address: 'https://operator.example/ovix' },
])('on "$platform" the operator answers at $address', ({ platform, address }) => {
  const { OVIX_ADDRESS } = Environment;
  Environment.OVIX_ADDRESS = 'https://operator.example/ovix';
  TestBed.configureTestingModule({
    providers: [
      AppModule.providers,
      { provide: NativeBridge, useValue: { getPlatform: () => platform } },
    ],
  });

  expect(TestBed.inject(DomainService).getAddress()).toBe(address);
  Environment.OVIX_ADDRESS = OVIX_ADDRESS;
});
