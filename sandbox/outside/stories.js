const style = new CSSStyleSheet();
style.replaceSync(`
  :host { display: flex; box-sizing: border-box; height: 108px; padding: 10px 6px 0; overflow-x: auto; scrollbar-width: none; }
  button { padding: 0; border: 0; background: none; color: inherit; font: inherit; cursor: pointer; }
  .story { display: grid; flex: none; align-content: start; justify-items: center; gap: 8px; width: 84px; padding-top: 4px; font-size: 12px; }
  .cover {
    display: grid; place-items: center; width: 62px; height: 62px; border-radius: 50%;
    outline: 2px solid #5fae1e; outline-offset: 2px; color: #ffffff; font-size: 18px; font-weight: 800;
  }
  .seen .cover { outline-color: #8d96a6; }
  dialog { width: 380px; max-width: none; height: min(680px, 100%); max-height: none; padding: 0; border: 0; border-radius: 14px; color: #ffffff; }
  dialog::backdrop { background: rgb(0 0 0 / 0.8); }
  @media (max-width: 600px) { dialog { width: 100%; height: 100%; border-radius: 0; } }
  .bars { position: absolute; inset: 12px 12px auto; display: flex; gap: 4px; }
  .bars span { flex: 1; height: 3px; background: linear-gradient(#ffffff, #ffffff) 0 / 0 100% no-repeat rgb(255 255 255 / 0.3); }
  .bars .done { background-size: 100% 100%; }
  .bars .running { animation: fill 5s linear; }
  @keyframes fill { to { background-size: 100% 100%; } }
  article { display: grid; place-content: center; height: 100%; padding: 0 32px; text-align: center; }
  article b { font-size: 96px; line-height: 1; }
  h2 { margin: 24px 0 8px; font-size: 28px; }
  p { margin: 0; font-size: 16px; line-height: 24px; }
  .back, .on { position: absolute; top: 72px; bottom: 0; width: 50%; }
  .back { left: 0; }
  .on { right: 0; }
  .close { position: absolute; top: 20px; right: 4px; width: 44px; height: 44px; font-size: 28px; }
`);

/** For each story: sign on the cover, colour, and title and text in Serbian and English. */
const stories = [
  ['1:0', '#0f5a1d', 'Derbi|Derby', 'Sve kvote za meč kola.|All odds of the match of the week.'],
  ['15%', '#8a4b00', 'Bonus|Bonus', 'Više parova, veći bonus.|More picks, a bigger bonus.'],
  ['3×', '#9c2a12', 'Košarka|Basketball', 'Veče Evrolige.|Euroleague night.'],
  ['40:30', '#0b5566', 'Tenis|Tennis', 'Svaki poen uživo.|Every point, live.'],
  ['777', '#4b2380', 'Džekpot|Jackpot', 'Raste sa svakim spinom.|It grows with every spin.'],
  ['90′', '#1b2c4c', 'Isplata|Cash-out', 'Ne čekajte kraj meča.|No need to wait for the whistle.'],
];

const say = (texts) => texts.split('|')[document.documentElement.lang === 'sr' ? 0 : 1];

function element(tag, properties, ...children) {
  const made = Object.assign(document.createElement(tag), properties);
  made.append(...children);
  return made;
}

function button(className, label, onclick, ...children) {
  return element('button', { className, ariaLabel: say(label), onclick }, ...children);
}

customElements.define(
  'storifyme-collection',
  class extends HTMLElement {
    viewer = element('dialog', { onclose: () => this.viewer.replaceChildren() });
    covers = stories.map(([mark, ground, title], index) => {
      const cover = element('span', { className: 'cover' }, mark);
      cover.style.background = ground;
      return button('story', title, () => this.show(index), cover, say(title));
    });

    connectedCallback() {
      if (this.shadowRoot) return;
      const root = this.attachShadow({ mode: 'open' });
      root.adoptedStyleSheets = [style];
      root.append(...this.covers, this.viewer);
      const settings = ['account', 'widget', 'env'].map((name) => [name, this.getAttribute(name)]);
      record({ name: 'collection', ...Object.fromEntries(settings) });
    }

    /** Each story is followed by the next one. After the last, the viewer closes. */
    show(index) {
      if (!stories[index]) return this.viewer.close();
      const [mark, ground, title, text] = stories[index];
      const next = () => this.show(index + 1);
      const bars = stories.map((_, place) => {
        const className = place < index ? 'done' : place === index ? 'running' : '';
        return element('span', { className, onanimationend: next });
      });
      const words = [element('h2', {}, say(title)), element('p', {}, say(text))];
      this.covers[index].classList.add('seen');
      this.viewer.ariaLabel = say(title);
      this.viewer.style.background = ground;
      this.viewer.replaceChildren(
        element('div', { className: 'bars' }, ...bars),
        element('article', {}, element('b', {}, mark), ...words),
        button('close', 'Zatvori|Close', () => this.viewer.close(), '×'),
        button('back', 'Prethodna|Previous', () => this.show(Math.max(index - 1, 0))),
        button('on', 'Sledeća|Next', next),
      );
      if (!this.viewer.open) this.viewer.showModal();
    }
  },
);
