import { TestBed } from '@angular/core/testing';
import { settleScript } from '../../platform.fixture';
import { GlobalConfig } from '../configuration/global-config';
import { AuthStateService } from '../session/auth-state.service';
import { removeScript } from './outside-scripts';
import { ScriptLoaderService } from './script-loader.service';

const crm = 'https://crm.example/inbox.js';
const sportradar = 'https://tracking.example/calls.js';
const page = globalThis as { FasttrackCrm?: unknown; trackingCalls?: Record<string, unknown[]> };

describe('ScriptLoaderService', () => {
  const player = { token: 'mila' };

  beforeEach(() => {
    GlobalConfig.properties.scriptUrls = { fastTrack: crm, sportradar };
    const authStateService = {
      isAuthenticated: () => player.token !== '',
      getUtkn: () => player.token,
    };
    TestBed.configureTestingModule({
      providers: [{ provide: AuthStateService, useValue: authStateService }],
    });
  });

  afterEach(() => {
    GlobalConfig.properties.scriptUrls = {};
    [crm, sportradar].forEach(removeScript);
    delete page.FasttrackCrm;
    delete page.trackingCalls;
  });

  it('tells only the trackers that the operator has', () => {
    const service = TestBed.inject(ScriptLoaderService);
    service.loadSportradarMatchPage({ id: 5, sport: 'S' });
    service.loadClickDimensionRegistrationStart();

    expect(page.trackingCalls).toEqual({
      sportradar: [{ call: 'match-page', id: 5, sport: 'S' }],
    });
  });

  it('tells the CRM the player when its script arrives, and goes on when it fails', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const service = TestBed.inject(ScriptLoaderService);
    const login = vi.fn();

    service.loadFastTrackAuthScript();
    player.token = 'ana';
    page.FasttrackCrm = {
      login,
      logout: () => {
        throw new Error('CRM');
      },
    };
    await settleScript(crm, 'load');

    await vi.waitFor(() => expect(login).toHaveBeenCalledExactlyOnceWith('ana'));
    expect(() => service.logoutFastTrackScript()).not.toThrow();
    expect(warn).toHaveBeenCalledWith('Outside script failed', new Error('CRM'));
  });
});
