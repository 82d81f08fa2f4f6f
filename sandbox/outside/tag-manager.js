// Only brings the tags, under a policy of its own.
const policy = window.trustedTypes?.createPolicy('goog#html', { createScriptURL: String });
load('tags.js', (address) => policy?.createScriptURL(address) ?? address);
