/*
 * Builds a report as one self-contained HTML page, with its styles inside. reportHtml puts
 * together the letterhead, an optional warning, a table per section and the footer, and the small
 * helpers below it make the tags. Texts are escaped at the point where they enter a tag, so
 * callers pass them raw; escaping them earlier would show the entities to the reader. The logo's
 * address and the accent colour are checked by pattern first, as they end up in an attribute and
 * in the stylesheet.
 */
import { escapeHtml } from '@/core/text/escapeHtml';

/** Whatever is in it is shown as it comes. */
export type ReportExportSection = {
  heading: string;
  /**
   * Sets the number and order of the cells: they are matched to the headings by position alone,
   * and nothing checks the lengths.
   */
  columns: string[];
  /** A cell per column each. */
  rows: string[][];
};

export type ReportExportData = {
  title: string;
  subtitle: string;
  sections: ReportExportSection[];
  warning?: ReportWarning | null;
};

/** Tells that the figures are less than whole. */
export type ReportWarning = { title: string; description: string };

/** The letterhead. */
export type ReportBrand = {
  businessName: string;
  /** Null when it is the business's name, too. */
  branchName: string | null;
  contactLine: string | null;
  /** As it was stored: only a safe one is drawn. */
  logoUrl: string | null;
  footer: string | null;
  /**
   * A finished text, printed in the footer as it is.
   */
  generatedAt: string | null;
  /** "#8B5CF6" unless told otherwise. */
  accentColor?: string;
};

type Text = string | null | undefined;

const ACCENT = '#8B5CF6';

/** A report as one HTML document. Its title names the file that a browser saves. */
export function reportHtml(
  title: string,
  subtitle: string,
  sections: readonly ReportExportSection[],
  brand?: ReportBrand,
  warning?: ReportWarning | null,
): string {
  // Stays an empty string without a warning, which leaves just a blank line in the document.
  const notice = warning
    ? `<div class="warning"><strong>${escapeHtml(warning.title)}</strong>${paragraph(warning.description)}</div>`
    : '';
  return `<!DOCTYPE html>
<html lang="es">
<head>
<meta charset="utf-8">
<title>${escapeHtml(title)}</title>
<style>${styleIn(sanitizeHexColor(brand?.accentColor, ACCENT))}</style>
</head>
<body>
${[brandHeaderHtml(title, subtitle, brand), notice, ...sections.map(sectionHtml), brandFooterHtml(brand)].join('\n')}
</body>
</html>`;
}

/** Null for anything but a plain address of an encrypted site. */
export function sanitizeLogoUrl(url: Text): string | null {
  const address = url?.trim() ?? '';
  // The whole text must match, after trimming: https in any case, then at least one character,
  // with no spaces, quotes or angle brackets. An address with plain http gives null, and the
  // header then has no image.
  return /^https:\/\/[^\s"'<>]+$/i.test(address) ? address : null;
}

export function sanitizeHexColor(color: Text, fallback: string): string {
  const hex = color?.trim() ?? '';
  // Takes three or six hex digits after a "#": " #abc " gives "#abc", while "red" or "8B5CF6"
  // gives the fallback. The fallback itself is not checked. The result goes into the stylesheet
  // without escaping, so a looser pattern would let other CSS in.
  return /^#([\da-f]{3}|[\da-f]{6})$/i.test(hex) ? hex : fallback;
}

function brandHeaderHtml(title: string, subtitle: string, brand?: ReportBrand): string {
  const heading = `<div class="doc"><h1>${escapeHtml(title)}</h1>${paragraph(subtitle, 'sub')}</div>`;
  // Without a brand the title stands alone, and the class "plain" swaps the accent line for a thin
  // grey one.
  if (!brand) return `<header class="head plain">${heading}</header>`;
  const logo = sanitizeLogoUrl(brand.logoUrl);
  const image = logo ? `<img class="logo" src="${escapeHtml(logo)}" alt="">` : '';
  const lines = [
    paragraph(brand.businessName, 'biz'),
    ...filled(brand.branchName, brand.contactLine).map((text) => paragraph(text, 'meta')),
  ].join('');
  return `<header class="head"><div class="brand">${image}<div>${lines}</div></div>${heading}</header>`;
}

function brandFooterHtml(brand?: ReportBrand): string {
  // Works without a brand too: both texts are then undefined and dropped, and only the line of the
  // platform is left.
  const lines = filled(brand?.footer, brand?.generatedAt).map((text) => paragraph(text));
  return `<footer class="foot">${lines.join('')}${paragraph('Generado con Kova POS', 'platform')}</footer>`;
}

const sectionHtml = ({ heading, columns, rows }: ReportExportSection) =>
  `<h2>${escapeHtml(heading)}</h2>
<table>
<thead>${tableRow('th', columns)}</thead>
<tbody>${rows.map((cells) => tableRow('td', cells)).join('\n')}</tbody>
</table>`;

/**
 * The one place where cells are escaped, for headings and body alike.
 */
const tableRow = (tag: 'th' | 'td', cells: readonly string[]) =>
  `<tr>${cells.map((cell) => `<${tag}>${escapeHtml(cell)}</${tag}>`).join('')}</tr>`;

/**
 * `look` goes into the class unescaped, so it must stay a fixed name from this module, never a
 * text of the report.
 */
const paragraph = (text: string, look?: string) =>
  `<p${look ? ` class="${look}"` : ''}>${escapeHtml(text)}</p>`;

/**
 * Drops null, undefined and blank texts, so that no empty paragraphs are drawn. The texts that
 * stay are not trimmed.
 */
const filled = (...texts: Text[]) => texts.filter((text): text is string => Boolean(text?.trim()));

/**
 * A function because the accent colours both the title and the line under the header. It expects a
 * colour that sanitizeHexColor has returned.
 */
const styleIn = (accent: string) => `
* { font-family: -apple-system, Roboto, sans-serif; }
body { padding: 24px; color: #111; }
.head { display: flex; align-items: flex-start; justify-content: space-between; gap: 16px; padding-bottom: 12px; margin-bottom: 18px; border-bottom: 2px solid ${accent}; }
.head.plain { border-bottom: 1px solid #e5e5e5; }
.brand { display: flex; align-items: center; gap: 10px; }
.logo { width: 44px; height: 44px; object-fit: contain; border-radius: 6px; }
.biz { margin: 0; font-size: 14px; font-weight: 700; }
.meta { margin: 1px 0 0; color: #666; font-size: 11px; }
.doc { text-align: right; }
h1 { margin: 0 0 2px; color: ${accent}; font-size: 20px; }
.sub { margin: 0; color: #666; font-size: 12px; }
.warning { padding: 10px 12px; border: 1px solid #d97706; border-radius: 6px; font-size: 12px; }
.warning p { margin: 2px 0 0; }
h2 { margin: 20px 0 6px; font-size: 14px; }
table { width: 100%; border-collapse: collapse; font-size: 12px; }
th, td { padding: 6px 8px; border-bottom: 1px solid #e5e5e5; text-align: left; }
th { color: #666; font-weight: 600; }
th:last-child, td:last-child { text-align: right; }
.foot { margin-top: 28px; padding-top: 10px; border-top: 1px solid #e5e5e5; color: #888; font-size: 10px; }
.foot p { margin: 1px 0; }
.platform { color: #aaa; }
`;
