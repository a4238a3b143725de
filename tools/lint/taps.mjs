// A button is busy until what its handler answers has settled. What a handler begins and doesn't answer can be begun
// twice by two quick taps, and paid twice.
const HANDLERS = new Set(['onclick', 'onClick', 'onTap', 'trigger', 'okCallBack', 'midCallBack', 'receCallBack']);

/** A button waits for windows by itself. */
const OPENERS = new Set(['openView', 'openViews', 'route']);

const nameOf = (key) => key?.name ?? key?.value;
const isFunction = (node) => node?.type === 'ArrowFunctionExpression' || node?.type === 'FunctionExpression';

const isThrownAway = ({ type, operator, argument }) =>
  type === 'UnaryExpression' && operator === 'void' && argument.type === 'CallExpression' && !OPENERS.has(argument.callee.name);

/** The promises that a function throws away, but for those of functions within it. */
function* thrownAway(node) {
  if (!node || typeof node.type !== 'string') return;
  if (isThrownAway(node)) yield node;
  for (const [key, value] of Object.entries(node)) {
    if (key === 'parent') continue;
    for (const child of Array.isArray(value) ? value : [value]) {
      if (child && typeof child === 'object' && !isFunction(child)) yield* thrownAway(child);
    }
  }
}

const answersTaps = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    /** The methods of the classes around the place that is read. */
    const methods = [];
    const check = (handler) => {
      const isMethod = handler.type === 'MemberExpression' && handler.object.type === 'ThisExpression';
      const body = isMethod ? methods.at(-1)?.get(nameOf(handler.property)) : isFunction(handler) && handler.body;
      for (const node of thrownAway(body || undefined)) {
        context.report({ node, message: 'Answer the promise: the button stays busy until it has settled.' });
      }
      const call = isFunction(handler) && handler.body.type === 'CallExpression' && handler.body.callee;
      if (call && call.type === 'MemberExpression') check(call);
    };
    return {
      ClassBody(node) {
        methods.push(new Map(node.body.filter(({ value }) => isFunction(value)).map(({ key, value }) => [nameOf(key), value.body])));
      },
      'ClassBody:exit': () => void methods.pop(),
      AssignmentExpression({ left, right }) {
        if (left.type === 'MemberExpression' && HANDLERS.has(nameOf(left.property))) check(right);
      },
      Property({ key, value }) {
        if (HANDLERS.has(nameOf(key))) check(value);
      },
    };
  },
};

export default { meta: { name: 'taps' }, rules: { 'answers-taps': answersTaps } };
