export const isMarkup = (text: string): boolean => /[<&]/.test(text);

/** What a reader sees of markup. The parsed document stays apart from the page: nothing in it runs or loads. */
export const bareText = (text: string): string =>
  isMarkup(text) ? new DOMParser().parseFromString(text, 'text/html').body.textContent : text;
