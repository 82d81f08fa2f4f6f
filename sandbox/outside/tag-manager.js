// Only loads the tags, with a Trusted Types policy of its own, as the real provider does.
const policy = window.trustedTypes?.createPolicy('goog#html', { createScriptURL: String });
load('tags.js', (address) => policy?.createScriptURL(address) ?? address);
