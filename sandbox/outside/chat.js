const style = new CSSStyleSheet();
style.replaceSync(`
  .root-component-root {
    position: fixed; inset: auto 24px 24px auto; z-index: 1000; display: flex; flex-direction: column;
    width: 360px; height: 480px; border-radius: 14px; overflow: hidden; background: #ffffff;
    color: #1b2c4c; color-scheme: light; box-shadow: 0 8px 32px #1b2c4c66; font: 14px/20px system-ui;
  }
  .header-component-root {
    display: flex; align-items: center; min-height: 48px; padding-inline: 16px; background: #1b2c4c; color: #ffffff;
  }
  .header-component-root button { margin-left: auto; color: inherit; }
  .talk { flex: 1; padding: 8px 16px; overflow: auto; }
  form { display: flex; gap: 8px; padding: 12px; border-top: 1px solid #e4e6eb; }
  input { flex: 1; min-width: 0; padding: 8px; font: inherit; }
  button { border: 0; background: none; color: inherit; font: inherit; cursor: pointer; }
  @media (max-width: 1023px) {
    .root-component-root { inset: 0; width: auto; height: auto; border-radius: 0; }
  }
`);

let shown = null;

function element(name, className, ...content) {
  const created = document.createElement(name);
  created.className = className;
  created.append(...content);
  return created;
}

function draw() {
  const close = element('button', '', 'Close');
  close.addEventListener('click', () => window.SkyDeskChat.close());
  const talk = element('div', 'talk', element('p', '', 'Hello! How can we help you?'));
  talk.setAttribute('role', 'log');

  const message = element('input', '');
  message.setAttribute('aria-label', 'Message');
  const form = element('form', '', message, element('button', '', 'Send'));
  form.addEventListener('submit', (event) => {
    event.preventDefault();
    if (!message.value) return;
    talk.append(element('p', '', `You: ${message.value}`));
    talk.append(element('p', '', 'Thank you. A colleague will answer in a moment.'));
    message.value = '';
  });
  const header = element('div', 'header-component-root', 'Support', close);
  return element('div', 'root-component-root', header, talk, form);
}

window.SkyDeskChat = {
  open(root, { licence, isIos }) {
    if (shown) return;
    root.adoptedStyleSheets = [style];
    shown = draw();
    root.append(shown);
    record({ call: 'open', licence, isIos });
  },
  close() {
    shown?.remove();
    shown = null;
  },
  isOpen: () => shown !== null,
  setVisitor: (visitor) => record({ call: 'visitor', ...visitor }),
};
