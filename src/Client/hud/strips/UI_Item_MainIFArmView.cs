/*
 * Fills one entry of the army list from its create data and, where there is one, the army's land
 * object. Show works out the state once and hands it to ShowHead and ShowStrength; a routed army
 * is greyed at the end.
 */
using static Client.ArmyStatus;

namespace Client;

/// <summary>A march, scout or caravan on the main screen.</summary>
public partial class UI_Item_MainIFArmView
{
    private const ArmyStatus Fighting = BATTLEING | FOLLOWUP | MOVE | RALLY_BATTLE;

    public void Show(TroopMainCreateData entry, bool hasLine)
    {
        var army = entry.landNodeData;
        var isRouted = army != null && TroopHelp.IsHaveState(entry.armyStatus, FAILED_MARCH);
        var isFighting = army != null && TroopHelp.IsHaveAnyState(entry.armyStatus, Fighting);
        // Also true without an army: the pattern fails on null, so such an entry can show its
        // icon. An army lacks an order only if both numbers are 0.
        var hasOrder = army is not { marchComandStatus: 0, marchCommandTarget: 0 };
        ShowHead(entry, isRouted);
        ShowStrength(army, entry.soldiersNum);
        army?.isPlayFightAnim = isFighting;
        m_img_fight_Animator.SetVisible(isFighting);
        m_img_collect_PolygonImage.SetVisible(!isFighting && hasOrder && entry.icon != "");
        ClientUtils.LoadSprite(m_img_collect_PolygonImage, entry.icon);
        m_img_line_PolygonImage.SetVisible(hasLine);
        if (!isRouted)
        {
            // Takes back the grey that an earlier routed entry may have left on this view.
            m_UI_Item_MainIFArm_MakeChildrenGray.Normal();
            return;
        }

        m_UI_Item_MainIFArm_MakeChildrenGray.Gray();
        // The army cannot be null here, since isRouted already requires one.
        if (army!.armyCount > 0)
        {
            Log.Warning($"armyid:{entry.objectId} armyCount:{army.armyCount} armyStatus:{army.marchComandStatus} "
                + $"marchTarget:{army.marchCommandTarget}");
        }
    }

    private void ShowHead(TroopMainCreateData entry, bool isRouted)
    {
        var head = m_UI_Model_CaptainHead;
        if (entry.hero != null)
        {
            head.SetHero(entry.hero, isAddM: true);
        }
        else
        {
            head.SetIcon(entry.scoutIcon);
            head.SetDefRare();
        }

        if (entry.hero == null || isRouted)
            head.m_pl_effect.SetVisible(false);
    }

    /// <summary>Only a march that has had losses shows its bar.</summary>
    private void ShowStrength(ArmyLandObjData? army, long soldiers)
    {
        // An army of 800 out of 1000 shows the bar, one of 1000 out of 1000 does not. The status
        // is compared as a whole value here, not bit by bit as in Show. The fill itself comes from
        // the soldiers of the entry.
        var isShown = army is { armyCountMax: > 0, armyStatus: not ((long)GARRISONING or (long)FAILED_MARCH) }
            && army.armyCount != army.armyCountMax && PersonalSettings.IsOn(EnumClientSettingType.TroopHpShow);
        m_pb_Hp.SetVisible(isShown);
        if (isShown)
            HUDHelp.SetBloodProgress(m_pl_sd_GameSlider_GameSlider, m_img_Fill_PolygonImage, army!.armyCountMax, soldiers);
    }
}
