// The loading picture, drawn before the client's own script arrives. The client removes it.
(() => {
  const box = 48;
  const radius = 20;
  const dots = 9;
  const cycle = 1200;
  const svg = 'http://www.w3.org/2000/svg';

  const style = document.createElement('style');
  style.nonce = document.querySelector('meta[name="csp-nonce"]')?.content ?? '';
  style.textContent = `
    .splash-loading-wrap { position: fixed; inset: 0; z-index: 10000; display: grid; place-items: center; background: #0c3a00; }
    .splash-loading-wrap circle { transform-box: fill-box; transform-origin: center; animation: splash-dot ${cycle}ms ease-in-out infinite; }
    @keyframes splash-dot { 0%, 80%, 100% { transform: scale(0.35); opacity: 0.35; } 40% { transform: scale(1); opacity: 1; } }`;

  const picture = document.createElementNS(svg, 'svg');
  picture.setAttribute('viewBox', `0 0 ${box} ${box}`);
  picture.setAttribute('width', box);
  picture.setAttribute('height', box);
  picture.setAttribute('fill', '#ffffff');
  for (let dot = 0; dot < dots; dot++) {
    const angle = (dot * 40 * Math.PI) / 180;
    const circle = document.createElementNS(svg, 'circle');
    circle.setAttribute('cx', (box / 2 + radius * Math.cos(angle)).toFixed(3));
    circle.setAttribute('cy', (box / 2 + radius * Math.sin(angle)).toFixed(3));
    circle.setAttribute('r', 4);
    circle.style.animationDelay = `-${Math.round(((8 - dot) * cycle) / dots)}ms`;
    picture.append(circle);
  }

  const wrap = document.createElement('div');
  wrap.className = 'splash-loading-wrap';
  wrap.setAttribute('aria-hidden', 'true');
  wrap.append(picture);
  document.body.append(style, wrap);
})();
