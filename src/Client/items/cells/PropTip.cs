/*
 * Looks an item up by id and shows its name in a bubble at the given object; an unknown id is only
 * logged.
 */
namespace Client;

/// <summary>Names an item in a bubble.</summary>
public static class PropTip
{
    private const float Offset = 23;

    public static void Show(int itemId, SceneObject trans)
    {
        if (Data.Find<ItemDefine>(itemId) is { } item)
            HelpTip.CreateTip(ItemTips.NameOf(item), trans).SetStyle(HelpTipData.Style.arrowDown).SetOffset(Offset).Show();
        else
            Log.Error($"ItemDefine not find id:{itemId}");
    }
}
