import JsBarcode from 'jsbarcode';

/** Draws the code; false when it is no EAN-13, such as one whose check digit is wrong. */
export function generateBarCode(picture: SVGElement, ean: string): boolean {
  try {
    JsBarcode(picture, ean, { format: 'EAN13', width: 1.5, height: 30, fontSize: 8, textMargin: 2 });
    return true;
  } catch {
    return false;
  }
}
