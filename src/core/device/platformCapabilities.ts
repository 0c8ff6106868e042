type PlatformCapabilities = {
  /** Answers whether the system took the link. */
  openExternalUrl: (url: string) => Promise<boolean>;
  /** A random version-4 UUID. */
  randomId: () => string;
};

let installed: PlatformCapabilities | null = null;

/** Called once at start-up. Until then links stay shut and ids come from a weaker generator. */
export function setPlatformCapabilities(capabilities: PlatformCapabilities) {
  installed = capabilities;
}

export const getPlatformCapabilities = () => installed;

/** Opens web links only, and answers whether that worked. It never throws. */
export async function openExternalUrl(url: string): Promise<boolean> {
  if (!installed || !/^https?:\/\//i.test(url)) return false;
  try {
    return await installed.openExternalUrl(url);
  } catch {
    return false;
  }
}
