const titles = { number: 'Card number', cvv: 'CVV' };

/** Draws a field in a frame of the provider. The page around it learns only whether its content is valid. */
function drawField(scriptAddress, placeId, part) {
  const place = document.getElementById(placeId);
  const { origin } = new URL(scriptAddress);
  const frame = document.createElement('iframe');
  const query = new URLSearchParams({ part, hint: place.getAttribute('placeholder') ?? '' });
  frame.src = `${origin}/allsecure/field?${query}`;
  frame.title = place.getAttribute('aria-label') ?? titles[part];
  Object.assign(frame.style, { display: 'block', width: '100%', height: '100%', border: '0' });
  const calls = {};
  const hear = ({ source, origin: sender, data }) => {
    if (!frame.isConnected) window.removeEventListener('message', hear);
    else if (source === frame.contentWindow && sender === origin) calls[data.event]?.(data.details);
  };
  window.addEventListener('message', hear);
  const stands = new Promise((resolve) => (calls.stands = resolve));
  place.append(frame);
  const tell = (order) => frame.contentWindow?.postMessage(order, origin);
  return {
    stands,
    tell,
    on: (event, call) => (calls[event] = call),
    submit: (order) =>
      new Promise((resolve) => {
        calls.answer = resolve;
        tell({ submit: order });
      }),
  };
}
window.allSecureFields.resolve({ drawField });
