/** How to heat a dish, as a page that can be printed: the platform keeps such documents, here they are written. */

/** What a "(", ")" or "\" would end, and letters as the font counts them. */
const textOf = (line: string): string => line.replace(/[()\\]/g, (sign) => `\\${sign}`);

const lines = (dish: string): [text: string, size: number][] => [
  [dish, 22],
  ['Varmevejledning', 14],
  ['1. Tag maden ud af køleskabet en halv time før.', 11],
  ['2. Varm ovnen op til 150 grader, almindelig varme.', 11],
  ['3. Læg folie over fadet, og sæt det midt i ovnen i 40 minutter.', 11],
  ['4. Tag folien af de sidste 10 minutter. Maden skal være 75 grader i midten.', 11],
];

export function heatingGuide(dish: string): Buffer {
  let height = 780;
  const text = lines(dish).map(([line, size]) => {
    height -= size + 14;
    return `BT /F1 ${size} Tf 56 ${height} Td (${textOf(line)}) Tj ET`;
  });
  const drawing = text.join('\n');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${drawing.length} >>\nstream\n${drawing}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const end = file.length;
  const size = objects.length + 1;
  file += `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`;
  file += `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${end}\n%%EOF\n`;
  // One byte a letter, so that the places above are right.
  return Buffer.from(file, 'latin1');
}
