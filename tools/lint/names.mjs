// The server's short names stay. What they hold is said where they are declared: a comment for each of them. A class that
// implements a record takes the comments from there.
const WORDS = new Set(['id', 'x', 'y', 'dx', 'dy', 'at', 'by', 'to', 'of', 'me', 'fn', 'ms', 'hp', 'vo']);

const shortNames = {
  meta: { type: 'problem', schema: [] },
  create({ sourceCode, report }) {
    const check = (node) => {
      const { name = '' } = node.key;
      if (node.accessibility === 'private' || node.parent.parent.implements?.length) return;
      const isShort = node.key.type === 'Identifier' && name.length <= 2 && !WORDS.has(name);
      const line = sourceCode.lines[node.loc.start.line - 1];
      const isAlone = line.slice(0, node.loc.start.column).trim() === '';
      if (isShort && isAlone && !sourceCode.getCommentsBefore(node).length) report({ node, message: `Say in a comment of its own what "${name}" holds.` });
    };
    return { TSPropertySignature: check, PropertyDefinition: check, AccessorProperty: check };
  },
};

export default { meta: { name: 'names' }, rules: { 'short-names': shortNames } };
