const matches = [
  ['CS2', 'Danube Wolves', 'Iron Lynx', 1.72, 2.05],
  ['CS2', 'Sava Five', 'Northern Lights', 2.4, 1.53],
  ['Dota 2', 'Old Oaks', 'Team Meridian', 1.9, 1.84],
  ['LoL', 'Red Kites', 'Blue Harbour', 1.35, 3.05],
  ['Valorant', 'Nine Lives', 'Quiet Storm', 2.1, 1.68],
];
const titles = { srl: 'Esport mečevi', en: 'Esports matches' };

/** Draws the offer of an esports provider: in the language, currency and colours of the client. */
function buildBifrost({ language, currency, darkMode, contentElement, token }) {
  const container = document.querySelector(contentElement);
  const [ground, cell, ink] = darkMode
    ? ['#101e39', '#24304a', '#f2f5fa']
    : ['#ffffff', '#eef1f6', '#16233a'];
  const root = container.shadowRoot ?? container.attachShadow({ mode: 'open' });
  const style = new CSSStyleSheet();
  style.replaceSync(`
    :host { display: block; background: ${ground}; color: ${ink}; }
    section { max-width: 860px; margin: 0 auto; padding: 16px; font-size: 14px; }
    h2 { display: flex; justify-content: space-between; margin: 0 0 12px; font-size: 18px; }
    article { display: grid; grid-template-columns: 64px 1fr 72px 72px; gap: 8px; align-items: center; padding: 10px 0; border-top: 1px solid ${cell}; }
    b { display: grid; place-items: center; height: 40px; border-radius: 8px; background: ${cell}; }
  `);
  root.adoptedStyleSheets = [style];
  const make = (name, text, ...parts) => {
    const element = document.createElement(name);
    element.append(text, ...parts);
    return element;
  };
  const rows = matches.map(([game, home, away, first, second]) =>
    make(
      'article',
      make('small', game),
      make('span', `${home} - ${away}`),
      make('b', first.toFixed(2)),
      make('b', second.toFixed(2)),
    ),
  );
  const heading = make('h2', titles[language] ?? titles.en, make('span', currency));
  root.replaceChildren(make('section', heading, ...rows));
  // The provider would ask the operator who this is. The token itself is never shown or stored.
  record({ call: 'buildBifrost', language, currency, darkMode, isLoggedIn: Boolean(token) });
  return { container };
}

window.oddin = { buildBifrost };
