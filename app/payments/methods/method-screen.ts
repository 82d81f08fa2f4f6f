import {
  type Binding,
  inputBinding,
  type InputSignalWithTransform,
  outputBinding,
  type OutputRef,
  reflectComponentType,
  type Type,
} from '@angular/core';

/** What every page gives to the screens of its ways to pay. */
export interface MethodLimits {
  /** 0 without a limit. */
  minAmount: number;
  /** Infinity without a limit. */
  maxAmount: number;
}

/**
 * The inputs and outputs that a screen may have: those that the page fills and hears, by the same names. Any
 * other name is "never", so that a misspelt one does not compile.
 */
type FilledBy<Page, Screen> = {
  [Name in keyof Screen]: Screen[Name] extends InputSignalWithTransform<infer Value, infer Given>
    ? Page extends Record<Name, Given>
      ? InputSignalWithTransform<Value, Given>
      : never
    : Screen[Name] extends OutputRef<infer Told>
      ? Page extends Record<Name, (told: Told) => void>
        ? Screen[Name]
        : never
      : Screen[Name];
};

export interface FilledScreen {
  component: Type<unknown>;
  bindings: Binding[];
}

/** Loads what stands in the panel of a way to pay, and binds it to its page. */
export type MethodScreen<Page> = (page: () => Page) => Promise<FilledScreen>;

/**
 * Makes the screens of one page. `Page` says by their names what the inputs of a screen get, and what happens
 * on its outputs. A screen has those that it needs.
 */
export const screensOf =
  <Page>() =>
  <Screen extends FilledBy<Page, Screen>>(load: () => Promise<Type<Screen>>): MethodScreen<Page> =>
  async (page) => {
    const component = await load();
    const { inputs = [], outputs = [] } = reflectComponentType(component) ?? {};
    const read = (name: string) => page()[name as keyof Page];
    return {
      component,
      bindings: [
        ...inputs.map(({ templateName: name }) => inputBinding(name, () => read(name))),
        ...outputs.map(({ templateName: name }) =>
          outputBinding(name, (told) => (read(name) as (told: unknown) => void)(told)),
        ),
      ],
    };
  };
