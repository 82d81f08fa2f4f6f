import { DomainService } from '../platform/base/configuration/domain.service';
import { nativeShell } from '../platform/base/page/native-shell';

/**
 * Addresses of the operator's back end. The phone apps need them in full, such as "https://www.operator.example/ovix".
 * In a browser only their paths count, on the page's own host, so the same build serves both.
 */
export const Environment = {
  production: true,
  OVIX_ADDRESS: '/ovix',
  OVIX2_MOBILE_ADDRESS: '/',
  GOOGLE_MAPS_API_KEY: null as string | null,
};

export const createDomainService = () =>
  new DomainService(Environment, !nativeShell()?.isNativePlatform());
