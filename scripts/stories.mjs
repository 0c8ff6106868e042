// Runs the stories that Playwright tells, in a browser or on a pretended phone, and counts them.
import { readFileSync, rmSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { bin, root, run } from './project.mjs';

const readStats = (file) => {
  try {
    return JSON.parse(readFileSync(file, 'utf8')).stats;
  } catch {
    return undefined;
  }
};

export const runStories = async (config, env = {}) => {
  const results = join(root, '.build', 'results', `${basename(dirname(config))}.json`);
  rmSync(results, { force: true });
  const { code } = await run(bin('playwright'), ['test', '--config', config], {
    env: { ...env, PLAYWRIGHT_JSON_OUTPUT_NAME: results },
  });
  const stats = readStats(results);
  const passed = (stats?.expected ?? 0) + (stats?.flaky ?? 0);
  const failed = stats?.unexpected ?? 0;
  return { passed, failed: code === 0 ? failed : Math.max(failed, 1) };
};
