const { origin } = new URL(address);

/** A check box in a frame of the provider. The page around learns only the answer. */
class CheckBox {
  constructor(place, { sitekey, theme, callback, 'expired-callback': expired }) {
    const query = new URLSearchParams({ key: sitekey, theme, hl: document.documentElement.lang });
    this.frame = document.createElement('iframe');
    this.frame.src = `${origin}/captcha/box?${query}`;
    this.frame.title = 'reCAPTCHA';
    Object.assign(this.frame.style, { width: '304px', height: '78px', border: 0 });
    const hear = ({ source, origin: sender, data }) => {
      if (!this.frame.isConnected) window.removeEventListener('message', hear);
      else if (source !== this.frame.contentWindow || sender !== origin) return;
      else if (data.answer) callback(data.answer);
      else expired();
    };
    window.addEventListener('message', hear);
    place.append(this.frame);
  }

  reset() {
    this.frame.contentWindow?.postMessage('reset', origin);
  }
}

const widgets = [];
window.grecaptcha ??= {
  ready: (call) => setTimeout(call),
  render: (place, options) => widgets.push(new CheckBox(place, options)) - 1,
  reset: (widget) => widgets[widget].reset(),
};
