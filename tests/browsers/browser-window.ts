/** What a browser shows itself as. */
export interface Device {
  width: number;
  height: number;
  /** Without one, the browser says who it is. */
  userAgent?: string;
}

/** A browser that Playwright does not drive. */
export interface Engine {
  name: string;
  /** The packages of Debian that it comes with. */
  packages: string;
  isInstalled: boolean;
  open(device: Device): Promise<BrowserWindow>;
}

export interface BrowserWindow {
  open(address: string): Promise<void>;
  /** The value of an expression that gives a text, in the page or in the frame with this selector. */
  evaluate(expression: string, frame?: string): Promise<string>;
  /** Moves pointer or keys, in the words of WebDriver. */
  act(source: object): Promise<void>;
  /** A screenshot as PNG. */
  picture(): Promise<Buffer>;
  close(): Promise<void>;
}
