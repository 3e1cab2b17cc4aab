import type { CustomerEvaluationData } from './audienceFlags';

/**
 * The value of a formula such as "return signedIn && !(mobileApp || guest);". The text comes from the server and is
 * read here, never run as code. Anything but flags, `true`, `false`, `!`, `&&`, `||` and parentheses fails.
 */
export function evaluateTargetingExpression(flags: CustomerEvaluationData, expression: string): boolean {
  const tokens = expression.match(/\w+|&&|\|\||[^\s\w]/g) ?? [];
  let position = 0;
  const take = (token: string): boolean => tokens[position] === token && Boolean(++position);

  const disjunction = (): boolean => {
    let value = conjunction();
    while (take('||')) value = conjunction() || value;
    return value;
  };
  const conjunction = (): boolean => {
    let value = negation();
    while (take('&&')) value = negation() && value;
    return value;
  };
  const negation = (): boolean => (take('!') ? !negation() : primary());
  const primary = (): boolean => {
    if (take('(')) {
      const value = disjunction();
      if (!take(')')) throw invalid();
      return value;
    }
    const name = tokens[position++] ?? '';
    if (name === 'true' || name === 'false') return name === 'true';
    if (!Object.hasOwn(flags, name)) throw invalid();
    return flags[name as keyof CustomerEvaluationData];
  };
  const invalid = () => new SyntaxError(`Not an audience expression: ${expression}`);

  take('return');
  const value = tokens[position] !== undefined && tokens[position] !== ';' && disjunction();
  take(';');
  if (position < tokens.length) throw invalid();
  return value;
}
