using Engine.UI;

namespace Client;

public partial class ScrollView
{
    public enum ScrollViewLayoutType
    {
        Horizontal,
        Vertical,
    }

    /// <summary>One logical item.</summary>
    public class ScrollItem
    {
        public Vector3 position;
        public ItemObject? gameObject;
        public string tag = "";
        public int index;

        /// <summary>Has the item placed and filled again at the next refresh.</summary>
        public bool bForceRefresh;

        /// <summary>The length along the view's axis.</summary>
        public float height;

        public SceneObject? GetGameObject() => gameObject?.itemObject.Object;
    }

    /// <summary>A copy of the template, used by an item or free.</summary>
    public class ItemObject(RectTransform rect)
    {
        public readonly RectTransform itemObject = rect;
        public bool bUsed;

        /// <summary>For the owner, who sets it once the object is bound.</summary>
        public bool isInit;

        public void SetItemShow(bool show)
        {
            itemObject.Object.SetActive(show);
            bUsed = show;
        }
    }

    /// <summary>How the owner fills and empties the items.</summary>
    public class FuncTab
    {
        public Action<ScrollItem>? ItemEnter;
        public Action<ScrollItem>? ItemRemove;
    }
}
