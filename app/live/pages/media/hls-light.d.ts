/** The small edition of the library has no types of its own, but is used like the full one. */
declare module 'hls.js/light' {
  export { default } from 'hls.js';
}
