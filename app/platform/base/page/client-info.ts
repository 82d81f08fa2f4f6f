import { InjectionToken } from '@angular/core';
import type { ClientVersion } from '../feed/socket-messages';

export interface ClientInfo {
  getClientVersion(): ClientVersion;
  getClientPlatform(): 'Android' | 'IOS' | 'Unknown' | 'Browser';
  isApplication(): boolean;
  isDevice(): boolean;
  isWeb(): boolean;
  isIosApplication(): boolean;
  isAndroidApplication(): boolean;
}

/** Which client this is and what it runs on. The shell knows it and provides it. */
export const ClientInfoToken = new InjectionToken<ClientInfo>('client info');
