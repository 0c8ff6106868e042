/** In a browser the page's style sheet colours the cursor and the selection of every input. */
export function setTypingColor(color: string) {
  document.documentElement.style.setProperty('--typing-color', color);
}
