namespace Client;

public partial class ListView
{
    public delegate float ReturnFloat(ListItem item);

    public delegate string ReturnString(ListItem item);

    public enum ListViewLayoutType
    {
        TopToBottom,
        BottomToTop,
        LeftToRight,
        RightToLeft,
    }

    /// <summary>One logical item.</summary>
    public class ListItem : LineItem
    {
        /// <summary>The owner's data for the object, usually its bound view. What it holds at first comes back with the object.</summary>
        public object? data;

        public Animator? Animator;

        internal SceneObject? formerObject;
    }

    /// <summary>How the list's owner describes and fills the items. Only <see cref="ItemEnter"/> is required.</summary>
    public class FuncTab
    {
        public ReturnFloat? GetItemSize;
        public ReturnString? GetItemTag;
        public ReturnString? GetItemPrefabName;
        public Action<ListItem>? ItemEnter;

        /// <summary>The item's object is about to be recycled or destroyed.</summary>
        public Action<ListItem>? ItemRemove;

        /// <summary>Called for each shown item every <see cref="TimerCallbackInterval"/> seconds.</summary>
        public Action<ListItem>? ItemTimerCallback;

        /// <summary>Items are always as long as their templates.</summary>
        public bool GetSelfPrefabsSize;

        public float TimerCallbackInterval;
        public bool TimerUseRealTime;

        /// <summary>Templates may be missing at first and come by <see cref="InsertPrefab"/>.</summary>
        public bool RealTimeLoadPrefab;
    }
}
