/** Path of a back-end action, named "controller/action", or "controller" for its default action. */
export function actionPath(name: string): string {
  const [controller, action] = name.split('/')
  return `/index.php?app=${controller}${action ? `&zeb=${action}` : ''}`
}

/** The name of the action at a path. */
export function actionName(path: string): string {
  const query = new URLSearchParams(path.slice(path.indexOf('?') + 1))
  return [query.get('app'), query.get('zeb')].filter(Boolean).join('/')
}
