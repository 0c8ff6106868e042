/*
 * Writes a table of text and numbers either as CSV or as an XLSX workbook. Numbers stay numbers in
 * both, while text is quoted or escaped as the format needs. The workbook is a set of XML parts
 * that refer to one another by path and id, and zipOf packs them into one archive in memory.
 */
import { crc32 } from 'node:zlib';
import { escapeHtml } from '@/core/text/escapeHtml';

/** The titles first. */
export type Table = readonly (readonly (string | number)[])[];

/** As spreadsheets in Chile open it: with a mark for the accents, and commas inside of numbers. */
export const csvOf = (table: Table): string =>
  `\uFEFF${table.map((cells) => `${cells.map(csvCell).join(';')}\r\n`).join('')}`;

function csvCell(value: string | number): string {
  // Cells are parted by semicolons, so the decimal comma needs no quotes: 1234.5 becomes 1234,5.
  // Negative numbers leave here, before the apostrophe that text beginning with a minus gets.
  if (typeof value === 'number') return String(value).replace('.', ',');
  // A spreadsheet runs what begins like this as a formula, unless an apostrophe stands before it.
  const text = /^[=+\-@\t\r]/.test(value) ? `'${value}` : value;
  // Quotes only what would break the row, doubling the quotes inside: a;"b" becomes "a;""b""".
  return /[;"\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}

const XML = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>';
const FORMATS = 'http://schemas.openxmlformats.org';
const SHEET = `${FORMATS}/spreadsheetml/2006/main`;
const RELATIONS = `${FORMATS}/officeDocument/2006/relationships`;
const TYPE = 'application/vnd.openxmlformats-officedocument.spreadsheetml';

/**
 * The id has to stay rId1, because the workbook names its sheet by it.
 */
const relationTo = (target: string, kind: string) =>
  `${XML}<Relationships xmlns="${FORMATS}/package/2006/relationships"><Relationship Id="rId1" Type="${RELATIONS}/${kind}" Target="${target}"/></Relationships>`;

/** A workbook with one sheet. */
export const xlsxOf = (table: Table): Buffer<ArrayBuffer> =>
  zipOf({
    '[Content_Types].xml': `${XML}<Types xmlns="${FORMATS}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="${TYPE}.sheet.main+xml"/><Override PartName="/xl/worksheets/sheet1.xml" ContentType="${TYPE}.worksheet+xml"/></Types>`,
    '_rels/.rels': relationTo('xl/workbook.xml', 'officeDocument'),
    'xl/workbook.xml': `${XML}<workbook xmlns="${SHEET}" xmlns:r="${RELATIONS}"><sheets><sheet name="Reporte" sheetId="1" r:id="rId1"/></sheets></workbook>`,
    'xl/_rels/workbook.xml.rels': relationTo('worksheets/sheet1.xml', 'worksheet'),
    'xl/worksheets/sheet1.xml': `${XML}<worksheet xmlns="${SHEET}"><sheetData>${table.map(xlsxRow).join('')}</sheetData></worksheet>`,
  });

/**
 * Neither rows nor cells carry a reference, so their order alone sets their place in the sheet.
 */
const xlsxRow = (cells: Table[number]) => `<row>${cells.map(xlsxCell).join('')}</row>`;

const xlsxCell = (value: string | number) =>
  typeof value === 'number'
    ? `<c><v>${value}</v></c>`
    : `<c t="inlineStr"><is><t>${escapeHtml(value)}</t></is></c>`;

/** Puts the files into one archive, uncompressed. */
function zipOf(files: Readonly<Record<string, string>>): Buffer<ArrayBuffer> {
  const contents: Buffer[] = [];
  const directory: Buffer[] = [];
  let offset = 0;
  for (const [name, text] of Object.entries(files)) {
    const path = Buffer.from(name);
    const content = Buffer.from(text);
    // Both headers of a file hold these fields.
    const about = Buffer.alloc(26);
    // Version 2.0 of the format. The flags and the method after it stay 0, and method 0 means
    // stored as is.
    about.writeUInt16LE(20, 0);
    // The first day that the format knows.
    about.writeUInt16LE(0x21, 8);
    about.writeUInt32LE(crc32(content), 10);
    // Packed and plain size are equal without compression. They count bytes, so they come from the
    // Buffer: an accented letter is one character but two bytes.
    about.writeUInt32LE(content.length, 14);
    about.writeUInt32LE(content.length, 18);
    about.writeUInt16LE(path.length, 22);
    const place = Buffer.alloc(14);
    // Where the file's own header begins in the archive; readers go from the directory to the
    // content by it.
    place.writeUInt32LE(offset, 10);
    const entry = [Buffer.from('PK\x03\x04'), about, path, content];
    // Two bytes more than a signature: the directory also holds the version that made the entry,
    // ahead of the shared fields.
    directory.push(Buffer.from('PK\x01\x02\x14\x00', 'latin1'), about, place, path);
    contents.push(...entry);
    offset += Buffer.concat(entry).length;
  }
  const count = Object.keys(files).length;
  const end = Buffer.alloc(18);
  end.writeUInt16LE(count, 4);
  end.writeUInt16LE(count, 6);
  end.writeUInt32LE(Buffer.concat(directory).length, 8);
  // By now offset has passed all the contents, which is where the directory begins.
  end.writeUInt32LE(offset, 12);
  return Buffer.concat([...contents, ...directory, Buffer.from('PK\x05\x06'), end]);
}
