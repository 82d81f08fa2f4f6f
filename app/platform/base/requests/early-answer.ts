declare global {
  /**
   * Answers that `assets/early-answers.js` has requested, by language and address, and the configuration
   * under its name.
   */
  var earlyAnswers: Map<string, Promise<Response>> | undefined;
}

/** Each answer is used once. */
export function takeEarlyAnswer(key: string): Promise<Response> | undefined {
  const answer = globalThis.earlyAnswers?.get(key);
  globalThis.earlyAnswers?.delete(key);
  return answer;
}
