/** A text from the server is plain text; its only markup, "<br>", is a line break. */
export function serverText(text: string | null | undefined): string {
  return (text ?? '').replace(/<br\s*\/?>/gi, '\n');
}
