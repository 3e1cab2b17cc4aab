/** QR codes for addresses: bytes, the lowest error correction, and the first five sizes, which have a single block. */

/** How many bytes a code of each size holds, and how many follow that mend a damaged one. */
const capacities = [
  [19, 7],
  [34, 10],
  [55, 15],
  [80, 20],
  [108, 26],
] as const;

/** Says "lowest error correction, every second module turned over", and is protected against damage itself. */
const format = 0b111011111000100;

/** The rows of the code, from the top: true is dark. None when the text is too long. */
export function qrCode(text: string): boolean[][] | undefined {
  const bytes = new TextEncoder().encode(text);
  // Half a byte says that bytes follow, half a byte ends them.
  const length = bytes.length + 2;
  const version = capacities.findIndex(([capacity]) => length <= capacity);
  if (version < 0) return undefined;
  const [capacity, checkLength] = capacities[version]!;

  const hex = (value: number) => value.toString(16).padStart(2, '0');
  const content = `4${[bytes.length, ...bytes].map(hex).join('')}0`;
  const data = Array.from({ length: capacity }, (_, index) =>
    index < length ? parseInt(content.slice(2 * index, 2 * index + 2), 16) : (index - length) % 2 ? 0x11 : 0xec,
  );
  return draw([...data, ...checkBytes(data, checkLength)], 21 + 4 * version);
}

/** In the field of 256 elements that QR codes calculate in. */
function multiply(a: number, b: number): number {
  let product = 0;
  for (let bit = 7; bit >= 0; bit--) {
    product = (product << 1) ^ (product >> 7 ? 0x11d : 0);
    if ((b >> bit) & 1) product ^= a;
  }
  return product;
}

/** What remains of the data, read as a polynomial, when it is divided by the one whose roots are the powers of two. */
function checkBytes(data: readonly number[], length: number): number[] {
  let divisor = [1];
  for (let count = 0, root = 1; count < length; count++, root = multiply(root, 2)) {
    divisor = [...divisor, 0].map((value, index) => value ^ multiply(divisor[index - 1] ?? 0, root));
  }
  let rest = Array<number>(length).fill(0);
  for (const byte of data) {
    const factor = byte ^ rest[0]!;
    rest = rest.map((_, index) => (rest[index + 1] ?? 0) ^ multiply(divisor[index + 1]!, factor));
  }
  return rest;
}

function draw(codewords: readonly number[], size: number): boolean[][] {
  const rows = Array.from({ length: size }, () => Array<boolean | undefined>(size).fill(undefined));
  const set = (x: number, y: number, isDark: boolean) => {
    if (rows[y] && x >= 0 && x < size) rows[y][x] = isDark;
  };
  /** Squares inside one another; those at the distances in `light` are light. */
  function target(centerX: number, centerY: number, radius: number, light: readonly number[]): void {
    for (let y = -radius; y <= radius; y++) {
      for (let x = -radius; x <= radius; x++) {
        set(centerX + x, centerY + y, !light.includes(Math.max(Math.abs(x), Math.abs(y))));
      }
    }
  }

  for (let at = 0; at < size; at++) {
    set(6, at, at % 2 === 0);
    set(at, 6, at % 2 === 0);
  }
  target(3, 3, 4, [2, 4]);
  target(size - 4, 3, 4, [2, 4]);
  target(3, size - 4, 4, [2, 4]);
  if (size > 21) target(size - 7, size - 7, 2, [1]);
  drawFormat(set, size);

  // Up and down again in columns of two, from the right, around all that stands there already.
  let bit = 0;
  let goesUp = true;
  for (let right = size - 1; right > 0; right -= right === 8 ? 3 : 2, goesUp = !goesUp) {
    for (let step = 0; step < size; step++) {
      const y = goesUp ? size - 1 - step : step;
      for (const x of [right, right - 1]) {
        if (rows[y]![x] !== undefined) continue;
        const isSet = (((codewords[bit >> 3] ?? 0) >> (7 - (bit & 7))) & 1) === 1;
        rows[y]![x] = isSet !== ((x + y) % 2 === 0);
        bit++;
      }
    }
  }
  return rows as boolean[][];
}

/** Twice: around the first target, and beside the two others. */
function drawFormat(set: (x: number, y: number, isDark: boolean) => void, size: number): void {
  for (let index = 0; index < 15; index++) {
    const isDark = ((format >> index) & 1) === 1;
    if (index < 8) {
      set(8, index < 6 ? index : index + 1, isDark);
      set(size - 1 - index, 8, isDark);
    } else {
      set(index === 8 ? 7 : 14 - index, 8, isDark);
      set(8, size - 15 + index, isDark);
    }
  }
  set(8, size - 8, true);
}
