import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Script } from 'node:vm';

const exported = join(__dirname, '..', '..', '..', '.build', 'android');

const { fileMetadata } = JSON.parse(readFileSync(join(exported, 'metadata.json'), 'utf8'));

/** The code that the package carries, as it was before Hermes compiled it. */
export const appBundle = new Script(
  readFileSync(join(exported, fileMetadata.android.bundle), 'utf8'),
  { filename: 'app.js' },
);
