using Engine.UI;
using static Client.Flight;

namespace Client;

/// <summary>
/// Single flyers: an item to the bag, a bookmark to its button, a boost to its place, a star to a hero, a gain of power to its counter.
/// </summary>
internal static class CardFlights
{
    private const string StarEffect = "UI_10017";
    private const float CardScale = 0.65f;
    private const float StarHeadStart = 0.15f;

    /// <summary>Where things fly while their target is not on the screen, as shares of the canvas from its middle.</summary>
    private static readonly Vector2 s_menuPlace = new(0.45f, -0.4f), s_powerPlace = new(-0.35f, 0.39f);

    private static RectTransform? BagButton => MainScreen?.m_UI_Model_Item.m_root_RectTransform;

    private static RectTransform? BookmarkButton => MainScreen?.m_btn_collect_PolygonImage.RectTransform;

    /// <summary>From a point of the canvas to the bag.</summary>
    public static void FlyItem(int itemId, long overlay, Vector3 pos, Action? callback = null) =>
        FlyItem(itemId, overlay, pos, BagButton, callback);

    /// <summary>From a point of the canvas to a widget.</summary>
    public static void FlyItem(int itemId, long overlay, Vector3 pos, RectTransform? endTransform, Action? callback = null) =>
        FlyItem(itemId, overlay, To(endTransform, callback).SetStartPos(pos), callback);

    /// <summary>From a widget to the bag, with a sound.</summary>
    public static void FlyItem(int itemId, long overlay, RectTransform pos, Action? callback = null)
    {
        var flight = To(BagButton, callback).SetStartPos(pos);
        flight.SetStepOneCallBack(() =>
            AudioManager.Instance.PlayEvent(RS.WinGetReward_FlyToBag_SonvelEvent, flight.m_rssAniItems[0].m_gameObject));
        FlyItem(itemId, overlay, flight, callback);
    }

    public static void FlyBookmark(MapMarkerTypeDefine markerType, RectTransform start, Action? callback = null) =>
        FlyIcon(markerType.iconImg, To(BookmarkButton, callback).SetStartPos(start));

    /// <summary>From a point of the canvas to a widget.</summary>
    public static void FlyBoost(MapItemTypeDefine? mapItemType, Vector2 start, RectTransform target, Action? callback = null)
    {
        if (mapItemType != null)
            FlyIcon(mapItemType.headIcon, To(target, callback).SetStartPos(OnCanvas(start)));
        else
            callback?.Invoke();
    }

    public static void FlyStar(int itemId, RectTransform start, RectTransform end, Action? callback = null)
    {
        if (FindItem(itemId, callback) == null)
            return;

        // No burst: the approach inherits its speed, and that of a short one would throw the star off the screen.
        var flight = To(end, callback).SetStartPos(start).SetAniTime(0, (Data.Config.flyingTimePhase2 / 1000f) - StarHeadStart);
        CoreUtils.assetService.Instantiate(StarEffect, star => flight.FlyItem(TakeOff(star), Vector3.One));
    }

    /// <summary>Flies a copy of the object, which the caller may destroy at once.</summary>
    public static void FlyPower(SceneObject? go, RectTransform start, Vector3 scale, Action? callback = null)
    {
        if (go.IsMissing())
        {
            Log.Error("飘飞物体为空");
            callback?.Invoke();
            return;
        }

        GlobalEffectMediator.IsPlayingPowerUpEffect++;
        var counter = MainScreen?.m_UI_Item_PlayerPowerInfo.m_btn_powerShow_Empty4Raycast.Object.Rect();
        var flight = To(counter, Landed, s_powerPlace).SetStartPos(start);
        new PowerFlight(flight, TakeOff(go.Copy(go.Parent)), scale).Start();

        void Landed()
        {
            CurrencyFlights.Land(ref GlobalEffectMediator.IsPlayingPowerUpEffect);
            Notify(CmdConstant.ForceUpdatePlayerPower);
            callback?.Invoke();
        }
    }

    private static ItemFlyAniGroup To(RectTransform? target, Action? done, Vector2? otherwise = null) => target.Exists()
        ? NewFlight(done).SetEndPos(target)
        : NewFlight(done)
            .SetEndPos(OnCanvas(CoreUtils.uiManager.GetCanvas().RectTransform.Rect.Size * (otherwise ?? s_menuPlace)), default);

    /// <summary>An unknown item flies nowhere, and its caller goes on at once.</summary>
    private static ItemDefine? FindItem(int itemId, Action? callback)
    {
        if (Data.Find<ItemDefine>(itemId) is { } item)
            return item;

        Log.Error($"错误的ItemID：{itemId}");
        callback?.Invoke();
        return null;
    }

    private static void FlyItem(int itemId, long count, ItemFlyAniGroup flight, Action? callback)
    {
        if (FindItem(itemId, callback) is { } item)
            FlyCard(item.icon, cell => cell.Refresh(item, count), flight.SetScale2D(1, 0.5f), CardScale);
    }

    private static void FlyIcon(string icon, ItemFlyAniGroup flight) => FlyCard(icon, cell => cell.SetGuildGift(icon), flight, scale: 1);

    /// <summary>The card starts when its icon is there, so that it never shows another.</summary>
    private static void FlyCard(string icon, Action<UI_Model_Item_SubView> fill, ItemFlyAniGroup flight, float scale) =>
        CoreUtils.assetService.Instantiate(ItemBagView.VIEW_NAME, card =>
        {
            var cell = card.IsMissingAsset ? null : MonoHelper.GetOrAddHotFixViewComponent<ItemBagView>(card).m_UI_Model_Item;
            if (cell == null || string.IsNullOrEmpty(icon))
                Fly();
            else
                ClientUtils.LoadSprite(cell.m_img_icon_PolygonImage, icon, callback: Fly);

            void Fly()
            {
                if (cell != null)
                    fill(cell);
                flight.FlyItem(TakeOff(card), new Vector3(scale));
            }
        });
}
