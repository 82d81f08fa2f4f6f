const style = new CSSStyleSheet();
style.replaceSync(`
  :host { display: flex; gap: 12px; padding: 12px; overflow-x: auto; }
  button {
    flex: none; width: 72px; height: 72px; border: 3px solid #a4ed5d; border-radius: 50%;
    background: #0c3a00; color: #ffffff; font: 600 12px/14px system-ui; cursor: pointer;
  }
  dialog { width: min(360px, 90vw); height: 560px; border: 0; border-radius: 14px; background: #0c3a00; color: #ffffff; }
`);

const titles = ['Derby', 'Bonus', 'New games', 'Jackpot', 'Live now', 'Tennis'];

customElements.define(
  'storifyme-collection',
  class extends HTMLElement {
    connectedCallback() {
      if (this.shadowRoot) return;
      const root = this.attachShadow({ mode: 'open' });
      root.adoptedStyleSheets = [style];
      const story = document.createElement('dialog');
      story.addEventListener('click', () => story.close());
      for (const title of titles) {
        const button = document.createElement('button');
        button.textContent = title;
        button.addEventListener('click', () => {
          story.textContent = `${title} (${this.getAttribute('widget')})`;
          story.showModal();
        });
        root.append(button);
      }
      root.append(story);
    }
  },
);
