const { origin } = new URL(address);

/** Fields for a card in a frame of the provider. The page around learns only whether they are valid. */
class CardElement {
  calls = {};

  constructor(locale, clientSecret, style) {
    this.clientSecret = clientSecret;
    this.frame = document.createElement('iframe');
    this.frame.src = `${origin}/monri/card?${new URLSearchParams({ locale })}`;
    this.frame.title = 'Monri';
    Object.assign(this.frame.style, {
      display: 'block',
      width: '100%',
      height: '176px',
      border: 0,
    });
    const hear = ({ source, origin: sender, data }) => {
      if (!this.frame.isConnected) window.removeEventListener('message', hear);
      else if (source === this.frame.contentWindow && sender === origin) {
        if (data.event === 'stands') this.tell({ style });
        this.calls[data.event]?.(data.details);
      }
    };
    window.addEventListener('message', hear);
  }

  mount(place) {
    document.getElementById(place).replaceChildren(this.frame);
  }

  onChange(call) {
    this.calls.change = call;
  }

  addChangeListener(field, call) {
    this.calls[field] = call;
  }

  tell(order) {
    this.frame.contentWindow?.postMessage(order, origin);
  }

  confirm(parameters) {
    return new Promise((resolve, reject) => {
      this.calls.answer = resolve;
      this.calls.lost = reject;
      this.tell({ pay: { ...parameters, clientSecret: this.clientSecret } });
    });
  }
}

window.Monri ??= (_token, { locale }) => ({
  components: ({ clientSecret }) => ({
    create: (_kind, { style }) => new CardElement(locale, clientSecret, style),
  }),
  confirmPayment: (card, parameters) => card.confirm(parameters),
});
