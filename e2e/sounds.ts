import type { Page } from '@playwright/test';

/** Keeps in mind what the page plays. To be called before it opens. */
export const listenToSounds = (page: Page) => page.addInitScript(writeDownSounds);

function writeDownSounds() {
  const { prototype } = HTMLMediaElement;
  for (const action of ['play', 'pause'] as const) {
    const original = prototype[action];
    Object.assign(prototype, {
      [action](this: HTMLMediaElement) {
        const [clip] = this.src.match(/\w+(?=\.\w+\.mp3)/) ?? [];
        const { dataset } = document.documentElement;
        // Players are also stopped to be ready for their next sound, while another one is heard.
        if (action === 'play' || dataset.sound === `play ${clip}`)
          dataset.sound = `${action} ${clip}`;
        return original.call(this);
      },
    });
  }
}

/** Such as "play new_order". */
export const lastSound = (page: Page) =>
  page.evaluate(() => document.documentElement.dataset.sound);
