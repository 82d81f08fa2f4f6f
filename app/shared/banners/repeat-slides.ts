/**
 * Repeats the slides, so that a strip that shows up to `inView` of them at a time never comes to an end.
 */
export function repeatSlides<Slide>(slides: Slide[], inView: number): Slide[] {
  if (slides.length <= inView) return slides;
  const length = slides.length + 2 + Math.ceil(inView);
  return Array.from({ length }, (_, index) => slides[index % slides.length]);
}
