/** The words under a paged list: more can be loaded, loading, no more. */
export interface FooterText {
  contentdown: string
  contentrefresh: string
  contentnomore: string
}

/** Under lists that say nothing after their last row. */
export const quietFooter: FooterText = { contentdown: '上拉显示更多', contentrefresh: '正在加载...', contentnomore: '' }

/** Under the lists of what a member owns. */
export const memberFooter: FooterText = { contentdown: '加载更多...', contentrefresh: '加载更多...', contentnomore: '没有更多数据了！' }
