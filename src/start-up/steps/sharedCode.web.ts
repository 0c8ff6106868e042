/*
 * What several late screens and sheets share has a file of its own, which the page names and the start does
 * without. Whatever loads late may need it.
 */
type Page = { __loadBundleAsync?: (path: string) => Promise<void> };

const page = globalThis as Page;
const load = page.__loadBundleAsync;
const shared = document.querySelector('link[as=script]')?.getAttribute('href');

if (load && shared) {
  page.__loadBundleAsync = async (path) => {
    // Never side by side: a screen that is there before what it needs, and is asked for a second time,
    // fails for as long as the page is open.
    await load(shared);
    await load(path);
  };
}

export {};
