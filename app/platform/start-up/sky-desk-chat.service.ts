import { Service } from '@angular/core';
import { BehaviorSubject, filter, take } from 'rxjs';
import { textOf } from '../base/configuration/settings';
import { callScript, loadScript, scriptAddress } from '../base/outside/outside-scripts';

interface Visitor {
  code: string;
  email: string;
  firstname: string;
  lastname: string;
}

/** The functions of the chat's script. It draws the chat into the given root. */
interface ChatWidget {
  open(root: ShadowRoot, options: { licence: string; isIos: boolean }): void;
  close(): void;
  isOpen(): boolean;
  /** Four empty texts mean that nobody is logged in. */
  setVisitor(visitor: Visitor): void;
}

const page = globalThis as { SkyDeskChat?: ChatWidget };

/** The operator's chat, which comes from an outside provider. */
@Service()
export class SkyDeskChatService {
  private readonly scriptRuns = new BehaviorSubject(false);

  isEnabled(): boolean {
    return Boolean(textOf('livechatLicenceIdDesk') && scriptAddress('chat'));
  }

  init(): void {
    void loadScript(scriptAddress('chat')).then((runs) => {
      if (runs) this.scriptRuns.next(true);
    });
  }

  /** Creates the element "webchat-root" at once. The chat appears in it when its script has loaded. */
  open(isIos: boolean): void {
    const root = this.findRoot();
    const licence = textOf('livechatLicenceIdDesk');
    this.init();
    this.tellWidget((widget) => widget.open(root, { licence, isIos }));
  }

  close(): void {
    this.tellWidget((widget) => widget.close());
  }

  /** Asks the chat itself, because the player can also close it there. */
  isChatOpen(): boolean {
    return page.SkyDeskChat?.isOpen() ?? false;
  }

  setVisitorInfo(code: string, email: string, firstname: string, lastname: string): void {
    this.tellWidget((widget) => widget.setVisitor({ code, email, firstname, lastname }));
  }

  /** Calls the chat now, or as soon as its script has loaded. */
  private tellWidget(say: (widget: ChatWidget) => void): void {
    this.scriptRuns.pipe(filter(Boolean), take(1)).subscribe(() =>
      callScript(() => {
        if (page.SkyDeskChat) say(page.SkyDeskChat);
      }),
    );
  }

  private findRoot(): ShadowRoot {
    const host = document.getElementById('webchat-root') ?? document.createElement('div');
    host.id = 'webchat-root';
    // Beside the pages, so that dialogs and the player's menu lie above the chat.
    if (!host.isConnected) (document.querySelector('ion-app') ?? document.body).append(host);
    return host.shadowRoot ?? host.attachShadow({ mode: 'open' });
  }
}
