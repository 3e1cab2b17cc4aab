/** The frame of the stand-in's own pages: plain HTML, no script of the shop's. */

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
/**
 * Null and undefined come out as nothing, while 0 and false are written. The pattern and
 * `entities` must hold the same four signs, as one found only in the pattern would be written as
 * "undefined". The single quote stays as it is, so attributes that take a value need double
 * quotes.
 */
export const escape = (text: unknown): string => String(text ?? '').replace(/[&<>"]/g, (sign) => entities[sign]!);

/** Writes HTML and escapes what is put in, unless it was written so itself. */
export class Html {
  constructor(readonly text: string) {}
}
/**
 * The parts are handed over as `raw`, so String.raw does no more than set the written values
 * between them.
 */
export const html = (parts: TemplateStringsArray, ...values: unknown[]): Html =>
  new Html(String.raw({ raw: parts }, ...values.map(write)));
/**
 * Lists are written item by item, nested ones too, and joined without the commas that String()
 * would put in.
 */
const write = (value: unknown): string =>
  value instanceof Html ? value.text : Array.isArray(value) ? value.map(write).join('') : escape(value);

const style = `
  body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: #eef0f2; color: #1c2430;
    font: 1rem/1.5 system-ui, sans-serif; }
  main { box-sizing: border-box; width: min(100% - 2rem, 26rem); margin: 1rem; padding: 1.5rem; background: #fff;
    border-radius: 12px; box-shadow: 0 2px 12px #1c243022; }
  h1 { margin: 0 0 1rem; font-size: 1.375rem; }
  dl { display: grid; grid-template-columns: 1fr auto; row-gap: .25rem; margin: 0 0 1.5rem; }
  dd { margin: 0; text-align: right; }
  dl .total { padding-top: .5rem; border-top: 1px solid #d5dae0; font-weight: 700; }
  label { display: block; margin-bottom: .25rem; font-weight: 600; }
  input { box-sizing: border-box; width: 100%; margin-bottom: 1rem; padding: .75rem; font: inherit;
    border: 1px solid #6b7684; border-radius: 8px; }
  button { width: 100%; min-height: 48px; margin-bottom: .75rem; font: 600 1rem system-ui; cursor: pointer;
    border: 2px solid #175cd3; border-radius: 8px; background: #175cd3; color: #fff; }
  button.plain { background: #fff; color: #175cd3; }
  :focus-visible { outline: 3px solid #ffa62b; outline-offset: 2px; }
  small { color: #4c5767; }`;

/**
 * The style goes in as Html because browsers decode no entities inside a style element: an escaped
 * `>` in a selector would break the rule. The result is a plain string, so putting it into another
 * template would escape it.
 */
export const page = (title: string, content: Html): string => html`
  <!doctype html>
  <html lang="da">
    <head>
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <link rel="icon" href="data:," />
      <title>${title}</title>
      <style>
        ${new Html(style)}
      </style>
    </head>
    <body>
      <main>
        <h1>${title}</h1>
        ${content}
      </main>
    </body>
  </html>
`.text;

/**
 * 12345 becomes "123,45 kr."
 */
export const kroner = (cents: number): string =>
  (cents / 100).toLocaleString('da-DK', { style: 'currency', currency: 'DKK' });
