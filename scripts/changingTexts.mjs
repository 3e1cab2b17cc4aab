/** How the template compiler numbers what it reads. */
const [element, text, interpolation] = [1, 2, 5];
const isText = ({ type }) => type === text || type === interpolation;
/** A blank in quotes only keeps two words apart. */
const changes = ({ type, content }) => type === interpolation && !/^'\s*'$/.test(content.content);

/** What holds nothing but text: for such an element, a tag in it is text, too. */
const textElement = /^'?(script|style|title|option|textarea)'?$/;
const nameOf = ({ tag, props = [] }) => {
  const is = tag === 'component' && props.find(({ name, arg }) => name === 'is' || arg?.content === 'is');
  return is ? (is.value ?? is.exp)?.content : tag;
};
const plain = new WeakSet();
const keepPlain = ({ children }) =>
  children?.forEach((child) => {
    plain.add(child);
    keepPlain(child);
  });

/**
 * A browser that translates a page puts elements in the place of its texts, and what Vue writes into the old ones is lost.
 * Only a text that is all its element holds is written through the element. So the compiler gives an element to each
 * changing text that has neighbours, or that a component receives.
 */
export function wrapChangingTexts(node) {
  const { children, ns, tagType } = node;
  const isWhole = node.type === element && !tagType && children.every(isText);
  if (!children || ns || isWhole) return;
  if (textElement.test(nameOf(node))) return keepPlain(node);
  for (let start = 0; start < children.length; start += 1) {
    const end = children.findIndex((child, index) => index >= start && !isText(child));
    const texts = children.slice(start, end < 0 ? undefined : end);
    if (!texts.some(changes) || plain.has(texts[0])) continue;
    const { loc } = texts[0];
    children.splice(start, texts.length, {
      type: element,
      tag: 'bdi',
      tagType: 0,
      ns: 0,
      props: [],
      children: texts,
      loc,
    });
  }
}
