/** What the service publishes about the installable app. */
export type AppRelease = {
  /** The oldest version that may still sell. */
  minSupported: string | null;
  latest: string | null;
  downloadUrl: string | null;
};

type ReleaseVerdict = 'blocked' | 'update-available' | 'ok';

/** "1.10.0-rc1" is [1, 10, 0]; what doesn't begin with a number becomes NaN. */
const partsOf = (version: string) =>
  version
    .replace(/-.*$/s, '')
    .split('.')
    .map((part) => Number.parseInt(part, 10));

const isValidVersion = (version: unknown): version is string =>
  typeof version === 'string' && partsOf(version).every((part) => part >= 0);

/** Negative when `version` is the older one, 0 when both are equal. */
function compareVersions(version: string, other: string) {
  const parts = partsOf(version);
  const others = partsOf(other);
  for (let index = 0; index < Math.max(parts.length, others.length); index += 1) {
    const difference = (parts[index] ?? 0) - (others[index] ?? 0);
    if (difference !== 0) return difference;
  }
  return 0;
}

/** Doubt never keeps anybody from selling. */
export function releaseVerdict(
  installed: string,
  release: AppRelease | null | undefined,
): ReleaseVerdict {
  if (!release || !isValidVersion(installed)) return 'ok';
  const { minSupported, latest, downloadUrl } = release;
  if (isValidVersion(minSupported) && downloadUrl && compareVersions(installed, minSupported) < 0) {
    return 'blocked';
  }
  return isValidVersion(latest) && compareVersions(installed, latest) < 0
    ? 'update-available'
    : 'ok';
}
