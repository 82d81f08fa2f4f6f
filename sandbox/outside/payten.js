/** With a public exponent of 65537 this takes only 17 multiplications. */
function encryptNumber(number, modulus) {
  let power = number;
  for (let step = 0; step < 16; step++) power = (power * power) % modulus;
  return (power * number) % modulus;
}

const toHex = (bytes) => [...bytes].map((byte) => byte.toString(16).padStart(2, '0')).join('');

/** Random bytes before the text make each result different. None of them is zero: zero marks their end. */
function pad(text, length) {
  const bytes = new TextEncoder().encode(text);
  const filling = crypto
    .getRandomValues(new Uint8Array(length - bytes.length - 3))
    .map((byte) => byte || 1);
  return toHex([0, 2, ...filling, 0, ...bytes]);
}

// Without `crypto.subtle`, which is missing on addresses without https, for example in a home network.
window.Payten = {
  async start(session) {
    const answer = await ask(`/payten/key?${new URLSearchParams({ session })}`);
    if (!answer.ok) throw new Error('No key for this session');
    const modulus = await answer.json();
    return {
      encrypt: async (text) => {
        const number = BigInt(`0x${pad(text, modulus.length / 2)}`);
        return encryptNumber(number, BigInt(`0x${modulus}`))
          .toString(16)
          .padStart(modulus.length, '0');
      },
    };
  },
};
