import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../base/configuration/global-config';
import { removeScript } from '../base/outside/outside-scripts';
import { settleScript } from '../platform.fixture';
import { SkyDeskChatService } from './sky-desk-chat.service';

const chat = 'https://chat.example/widget.js';
const page = globalThis as { SkyDeskChat?: unknown };

describe('SkyDeskChatService', () => {
  beforeEach(() => {
    GlobalConfig.icParams.livechatLicenceIdDesk = 'L1';
    GlobalConfig.properties.scriptUrls = { chat };
  });

  afterEach(() => {
    GlobalConfig.properties.scriptUrls = {};
    removeScript(chat);
    delete page.SkyDeskChat;
  });

  it('creates the place of the chat at once, and fills it when the script arrives', async () => {
    const service = TestBed.inject(SkyDeskChatService);
    const widget = { open: vi.fn(), isOpen: () => widget.open.mock.calls.length > 0 };

    service.open(true);
    const root = document.getElementById('webchat-root')?.shadowRoot;
    expect(root).toBeTruthy();
    expect(service.isChatOpen()).toBe(false);

    page.SkyDeskChat = widget;
    await settleScript(chat, 'load');
    await vi.waitFor(() => expect(service.isChatOpen()).toBe(true));
    expect(widget.open).toHaveBeenCalledExactlyOnceWith(root, { licence: 'L1', isIos: true });
  });

  it.each([
    { licence: 'L1', address: chat, enabled: true },
    { licence: undefined, address: chat, enabled: false },
    { licence: 'L1', address: '', enabled: false },
  ])('is enabled: $enabled with licence $licence at "$address"', (configured) => {
    GlobalConfig.icParams.livechatLicenceIdDesk = configured.licence;
    GlobalConfig.properties.scriptUrls = { chat: configured.address };
    expect(TestBed.inject(SkyDeskChatService).isEnabled()).toBe(configured.enabled);
  });
});
