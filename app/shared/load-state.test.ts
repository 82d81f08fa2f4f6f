import { HttpErrorResponse } from '@angular/common/http';
import { throwError } from 'rxjs';
import { GlobalConfig } from '../platform/base/configuration/global-config';
import { LoadState } from './load-state';

it.each([
  { name: 'a fault of the client', fault: new TypeError('x is undefined'), reports: 1 },
  { name: 'a bad line', fault: new HttpErrorResponse({ status: 0 }), reports: 0 },
])('a request that ends with $name is reported $reports times', async ({ fault, reports }) => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Each report begins with the question where to send it. An earlier test may have sent as many as may leave.
  const address = vi.fn(() => undefined);
  GlobalConfig.properties = Object.defineProperty({}, 'faultReportUrl', { get: address });
  const state = new LoadState();
  state.watch(throwError(() => fault)).subscribe();
  expect(state.hasFailed()).toBe(true);
  expect(address).toHaveBeenCalledTimes(reports);
});
