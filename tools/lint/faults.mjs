// Who catches everything and says nothing hides the faults of the code, too.
const isFunction = (node) => node?.type === 'ArrowFunctionExpression' || node?.type === 'FunctionExpression';
const isNothing = ({ type, name }) => type === 'Identifier' && name === 'undefined';
const isSilent = (node) => isFunction(node) && (node.body.type === 'BlockStatement' ? node.body.body.length === 0 : isNothing(node.body));

const message = 'Say `catch(tolerate)` of src/engine/faults.ts, or `catch (error) { tolerate(error); }`: it tells a refusal from a fault in the code.';

const noSilentCatch = {
  meta: { type: 'problem', schema: [] },
  create: (context) => ({
    CallExpression({ callee, arguments: given }) {
      const name = callee.type === 'MemberExpression' && callee.property.name;
      const handler = name === 'catch' ? given[0] : name === 'then' ? given[1] : undefined;
      if (isSilent(handler)) context.report({ node: handler, message });
    },
    CatchClause(node) {
      if (node.body.body.length === 0) context.report({ node, message });
    },
  }),
};

export default { meta: { name: 'faults' }, rules: { 'no-silent-catch': noSilentCatch } };
