using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>What the windows of every feature call: times and names as text, questions, rewards and the placing of pop-ups.</summary>
public static partial class UIHelper
{
    private const float DoubleClickGuard = 1;

    /// <summary>
    /// The question of <see cref="GemSpending"/>, unless the player has said not to ask again. Then a double tap on the price pays once.
    /// </summary>
    /// <param name="price">In gems.</param>
    /// <param name="confirmCallback">Spends them.</param>
    /// <param name="isNews">The player has not seen this price yet, and is asked in any case.</param>
    /// <param name="thing">What it is for, which he may no longer see by then.</param>
    public static void DenarCostRemain(long price, Action? confirmCallback, bool isNews = false, string? thing = null)
    {
        if (!isNews && !PersonalSettings.IsOn(EnumClientSettingType.GemUseConfirm))
        {
            Tap.Once(confirmCallback);
            return;
        }

        Alert.CreateAlert(Text(300072, ClientUtils.FormatComma(price)), isNews && thing != null ? thing : Text(730184))
            .SetLeftButton()
            .SetRightButton()
            .SetCurrencyRemind(Confirm, price)
            .Show();

        void Confirm(bool neverAgain)
        {
            if (neverAgain)
                PersonalSettings.SwitchOff(EnumClientSettingType.GemUseConfirm);
            confirmCallback?.Invoke();
        }
    }

    /// <summary>Opens a player's profile. The own one has no buttons for writing to oneself.</summary>
    /// <param name="playerId">Who.</param>
    /// <param name="known">What the profile shows; without it the server is asked.</param>
    public static void ShowPlayer(long playerId, PlayerLordInfo? known = null)
    {
        if (playerId == Proxy<PlayerProxy>().Rid)
            ShowOnTop(UI.s_PlayerInfo);
        else
            UI.s_OtherPlayerInfo.Show((object?)known ?? playerId);
    }

    /// <summary>Opens an alliance's page, or the hall of the own one.</summary>
    public static void ShowAlliance(long guildId)
    {
        if (guildId == Proxy<PlayerProxy>().GuildId)
            ShowOnTop(UI.s_AllianceMain);
        else
            UI.s_AllianceInfo.Show(guildId);
    }

    /// <summary>A window that is open already, below those that have led here, opens anew above them.</summary>
    private static void ShowOnTop(UIInfo window)
    {
        if (window.IsOpen)
            window.Close();
        window.Show();
    }

    /// <summary>Points the guide's finger at a target, opening its window if need be.</summary>
    public static void ShowFinger(FingerTargetParam param)
    {
        if (UI.s_fingerInfo.IsOpen)
            Notify(CmdConstant.ShowFinger, param);
        else
            CoreUtils.uiManager.ShowUI(UI.s_fingerInfo, null, param);
    }

    /// <summary>An invisible sheet under a layer's windows that keeps touches from all that is below.</summary>
    public static SceneObject CreateMask(string name, UILayer on)
    {
        var layer = CoreUtils.uiManager.GetUILayer((int)on).Object;
        var mask = new SceneObject(name, layer) { Layer = layer.Layer };
        mask.GetOrAdd<RectTransform>().Stretch();
        mask.GetOrAdd<Empty4Raycast>();
        mask.SetAsFirstSibling();
        return mask;
    }

    /// <summary>Has the button ignore taps for a second.</summary>
    public static void PreventionDoubleClick(GameView? view, GameButton btn)
    {
        btn.Enabled = false;
        Timer.Start(DoubleClickGuard, () =>
        {
            if (view != null && view.gameObject.Exists() && btn.Exists())
                btn.Enabled = true;
        });
    }

    /// <summary>From the main screen up to the guide; tips and HUD elements do not count.</summary>
    public static int CountWindowsOnScreen()
    {
        var count = 0;
        for (var layer = UILayer.FullViewLayer; layer <= UILayer.GuideLayer; layer++)
            count += CoreUtils.uiManager.LayerActiveViewCount(layer);
        return count;
    }

    /// <summary>In seconds; 0 without such a clip.</summary>
    public static float GetLengthByName(Animator? animator, string name) => ClientUtils.GetAnimationLength(animator, name);
}
