import type { OvixResponse } from '../../app/platform/base/requests/ovix-response.ts';

export function accepted<T>(message = '', data?: T): OvixResponse<T> {
  return { ovixResponseStatus: 'OK', message, data };
}

export function refused<T>(message: string, data?: T): OvixResponse<T> {
  return { ovixResponseStatus: 'ERROR', message, data };
}
