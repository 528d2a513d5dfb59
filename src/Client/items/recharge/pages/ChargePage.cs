using Engine.UI;
using Protocol;

namespace Client;

/// <summary>A page of the mall.</summary>
public abstract class ChargePage : UI_SubView
{
    /// <summary>From the middle of the screen to the page's end.</summary>
    private const float PageEnd = 690;

    /// <summary>Only the Japanese edition tells paid gems from free ones.</summary>
    public static bool IsJapanese => LanguageUtils.GetLanguage() == (int)SystemLanguage.Japanese;

    /// <summary>Where gems fly to.</summary>
    public SceneObject? GemCounter { get; set; }

    protected static RechargeProxy Malls => Proxy<RechargeProxy>();

    /// <summary>Runs whenever the page is chosen, and after each change of the malls.</summary>
    public abstract void Show();

    /// <summary>A group's rewards, with the gift for the alliance first; none without the group.</summary>
    public static List<RewardGroupData> ContentsOf(int group, int allianceGift) =>
        Proxy<RewardGroupProxy>().GetRewardDataByGroup(group) is { } rewards
            ? [Proxy<RewardGroupProxy>().ConvertRewardGroupData((int)EnumRewardType.AllianceGift, allianceGift, 1), .. rewards]
            : [];

    /// <summary>A slot whose reward is no item is hidden.</summary>
    protected static void ShowItems(UI_Model_Item_SubView[] slots, List<RewardGroupData> rewards)
    {
        foreach (var (i, slot) in slots.Index())
        {
            slot.SetVisible(rewards.ElementAtOrDefault(i)?.ItemData?.itemDefine != null);
            if (slot.gameObject.Active)
                slot.RefreshByGroup(rewards[i], RewardSource.Counted);
        }
    }

    protected static void ShowHero(SkeletonGraphic figure, int heroId)
    {
        var hero = Data.Find<HeroDefine>(heroId);
        figure.SetVisible(hero != null);
        if (hero != null)
            ClientUtils.LoadSkeleton(figure, hero.heroModel);
    }

    /// <summary>No card is cut off while there is room beside the page, and where cards fill the page, a further one looks in.</summary>
    protected static void ReachScreenEdge(ListView cards)
    {
        var room = (CoreUtils.uiManager.GetCanvas().RectTransform.Width / 2) - PageEnd;
        var list = cards.Object.Rect()!;
        if (LanguageUtils.IsArabic())
            list.OffsetMin = list.OffsetMin with { X = -room };
        else
            list.OffsetMax = list.OffsetMax with { X = room };
    }

    /// <summary>The view of a row that is on screen.</summary>
    protected static TRow? RowAt<TRow>(ListView list, int index) where TRow : class =>
        list.GetItemByIndex(index)?.go.OrNull() is { ActiveInHierarchy: true } row ? row.ViewAs<TRow>() : null;

    protected void Hear(string name, Action handler) => SubViewManager.Instance.AddListener(name, gameObject, handler);

    /// <summary>Hears the key of each entry that has just been bought, while the page still shows it as it was.</summary>
    protected void OnBought(Note<int?> name, Action<int> handler) => SubViewManager.Instance.AddListener(name, gameObject, bought =>
    {
        if (bought is { } key)
            handler(key);
    });

    /// <summary>One claim at a time.</summary>
    /// <param name="send">Asks the server.</param>
    /// <param name="granted">What it gives.</param>
    /// <param name="celebrate">Shows it on the page. If that has gone by then, the player is told in a tip.</param>
    protected void Claim<TReply>(Action send, List<RewardGroupData> granted, Action celebrate) where TReply : IReply =>
        Malls.Claims.Send<TReply>(send, reply =>
        {
            if (reply.ErrorCode != 0)
                return;

            if (gameObject.Exists())
                celebrate();
            else
                RewardNews.Tell(granted);
        });

    protected void FlyGems(long gems, Vector3 from)
    {
        if (GemCounter.Exists())
            FindMediator<GlobalEffectMediator>()
                ?.FlyUICurrency((int)EnumCurrencyType.denar, gems, from, GemCounter.Position);
    }
}
