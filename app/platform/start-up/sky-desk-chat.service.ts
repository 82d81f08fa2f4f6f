import { Service } from '@angular/core';
import { filter, Observable, take } from 'rxjs';
import { StateValue } from '../base/state-value';
import { GlobalConfig } from '../base/global-config';
import { callScript, loadScript, scriptAddress } from './outside-scripts';

interface Visitor {
  code: string;
  email: string;
  firstname: string;
  lastname: string;
}

/** What the chat's script offers. It draws the chat into the root that it is given. */
interface ChatWidget {
  open(root: ShadowRoot, options: { licence: string; isIos: boolean }): void;
  close(): void;
  isOpen(): boolean;
  /** Four empty texts stand for nobody. */
  setVisitor(visitor: Visitor): void;
}

const page = globalThis as { SkyDeskChat?: ChatWidget };

/** The operator's chat, an outside widget. */
@Service()
export class SkyDeskChatService {
  private readonly scriptLoaded = new StateValue(false);

  isEnabled(): boolean {
    return Boolean(GlobalConfig.properties.chatLicence && scriptAddress('chat'));
  }

  isScriptLoaded(): boolean {
    return this.scriptLoaded.get();
  }

  isScriptLoadedObservable(): Observable<boolean> {
    return this.scriptLoaded.changes;
  }

  init(): void {
    void loadScript(scriptAddress('chat')).then((runs) => {
      if (runs && !this.isScriptLoaded()) this.scriptLoaded.publish(true);
    });
  }

  /** The element "webchat-root" stands when this returns; the chat fills it as soon as it can. */
  open(isIos: boolean): void {
    const root = this.findRoot();
    const licence = GlobalConfig.properties.chatLicence ?? '';
    this.init();
    this.tellWidget((widget) => widget.open(root, { licence, isIos }));
  }

  close(): void {
    this.tellWidget((widget) => widget.close());
  }

  /** Asks the widget, since the chat has a closing control of its own. */
  isChatOpen(): boolean {
    return page.SkyDeskChat?.isOpen() ?? false;
  }

  setVisitorInfo(code: string, email: string, firstname: string, lastname: string): void {
    this.tellWidget((widget) => widget.setVisitor({ code, email, firstname, lastname }));
  }

  /** At once when the script is here, else when it comes. */
  private tellWidget(say: (widget: ChatWidget) => void): void {
    this.scriptLoaded.changes.pipe(filter(Boolean), take(1)).subscribe(() =>
      callScript(() => {
        if (page.SkyDeskChat) say(page.SkyDeskChat);
      }),
    );
  }

  private findRoot(): ShadowRoot {
    const host = document.getElementById('webchat-root') ?? document.createElement('div');
    host.id = 'webchat-root';
    if (!host.isConnected) document.body.append(host);
    return host.shadowRoot ?? host.attachShadow({ mode: 'open' });
  }
}
