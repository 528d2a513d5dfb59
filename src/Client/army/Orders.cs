using Engine.UI;

namespace Client;

/// <summary>What the windows of training, healing and research do alike with an <see cref="Order"/>.</summary>
public static class Orders
{
    /// <summary>The player's four resources.</summary>
    public static Cost Stock => Proxy<CurrencyProxy>() is var purse ? new Cost(purse.Food, purse.Wood, purse.Stone, purse.Gold) : default;

    /// <summary>The gems for its time and for the resources that the player lacks.</summary>
    public static long Gems(this Order order, EnumSpeedUpType queue) => Proxy<CurrencyProxy>().CaculateImmediatelyFinishPrice(
        queue, order.PricedSeconds, order.Cost.Food, order.Cost.Wood, order.Cost.Stone, order.Cost.Gold);

    /// <summary>The gems for the rest of a running work.</summary>
    public static long GemsUntil(long endTime, EnumSpeedUpType queue) =>
        Proxy<CurrencyProxy>().CaculateImmediatelyFinishPrice(queue, Math.Max(0, endTime - ServerNow));

    /// <summary>True, after opening the window that says so, if the player cannot pay.</summary>
    public static bool RefusedForCost(Cost cost)
    {
        if (Stock.Covers(cost))
            return false;

        Proxy<CurrencyProxy>().LackOfResources(cost.Food, cost.Wood, cost.Stone, cost.Gold);
        return true;
    }

    /// <summary>Writes the resources into the row, the time on one button and the gems on the other.</summary>
    public static void Show(
        this Order order, EnumSpeedUpType queue, UI_Model_ResCost_SubView costs, TwoLineButtonSubView start, TwoLineButtonSubView buy)
    {
        costs.UpdateResCost(order.Cost.Food, order.Cost.Wood, order.Cost.Stone, order.Cost.Gold);
        start.m_lbl_line2_LanguageText.text = ClientUtils.FormatCountDown(int.CreateSaturating(order.Seconds));
        buy.ShowGems(order.Gems(queue));
    }

    /// <summary>Flies a copy of a widget to the power counter, from where it stands.</summary>
    public static void FlyToPower(Component icon)
    {
        AudioManager.Instance.PlaySound(AudioEvent.UIGetComBatlevel);
        Global<GlobalEffectMediator>().FlyPowerUpEffect(icon.Object, icon.Object.Rect()!, icon.Object.LocalScale);
    }

    /// <summary>Flies a soldier's head from a button to the power counter.</summary>
    public static void OnPowerUpShow(int soldierId, UI_SubView button) => Fly(UE_TrainSoldierFlyView.VIEW_NAME,
        SoldierProxy.GetArmyHeadIcon(soldierId), button, flyer => flyer.ViewAs<UE_TrainSoldierFlyView>().m_img_icon_PolygonImage);

    /// <summary>Likewise a technology's medal.</summary>
    public static void FlyToPower(string sprite, UI_SubView button) =>
        Fly(UE_ResFly_researchView.VIEW_NAME, sprite, button, flyer => flyer.ViewAs<UE_ResFly_researchView>().m_img_icon_PolygonImage);

    /// <summary>Nothing flies if the button goes before the picture has loaded.</summary>
    private static void Fly(string template, string sprite, UI_SubView button, Func<SceneObject, PolygonImage> pictureOf) =>
        ClientUtils.UIAddEffect(template, button.gameObject, flyer =>
        {
            flyer.SetActive(false);
            ClientUtils.LoadSprite(pictureOf(flyer), sprite, callback: () =>
            {
                flyer.SetActive(true);
                FlyToPower(flyer.Rect()!);
                CoreUtils.assetService.Destroy(flyer);
            });
        });
}
