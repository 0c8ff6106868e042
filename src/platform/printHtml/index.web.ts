import type { HtmlToPdf, PrintHtml } from './types';

const PICTURES_MS = 5000;

/** Stays until the next print: some browsers still read it after the dialog has opened. */
let frame: HTMLIFrameElement | null = null;

/** The page would print itself, so the document gets a frame of its own, out of sight. */
export const printHtml: PrintHtml = async (html) => {
  frame?.remove();
  const page = document.createElement('iframe');
  frame = page;
  page.setAttribute('aria-hidden', 'true');
  // One that isn't displayed would print nothing.
  page.style.cssText = 'position:fixed;width:0;height:0;border:0';
  page.srcdoc = html;
  // Its pictures have arrived, too, unless they take too long.
  await new Promise((resolve) => {
    page.onload = resolve;
    setTimeout(resolve, PICTURES_MS);
    document.body.append(page);
  });
  page.contentWindow?.print();
};

export const htmlToPdf: HtmlToPdf = async (html) => {
  await printHtml(html);
  return null;
};
