const script = /<script(?:.*?<\/script>|.?)/is;

/** A card's text without script elements. What is left of the markup may spell a new one, which goes too. */
export function withoutScripts(template: string): string {
  let clean = template;
  while (script.test(clean)) clean = clean.replace(script, '');
  return clean;
}
