/*
 * Fills one slot per kind of soldier from the roster, which also answers the click on a slot's
 * dismiss button and opens the dismissal window.
 */
namespace Client;

/// <summary>The five ranks of a barracks in its description.</summary>
public partial class ItemBuildingDescSoilerView
{
    /// <summary>
    /// Gathered at the first use and then kept.
    /// </summary>
    private UI_Item_ArmyInBuildingDesc_SubView[] Slots => field ??=
    [
        m_UI_Item_ArmyInBuildingDesc1, m_UI_Item_ArmyInBuildingDesc2, m_UI_Item_ArmyInBuildingDesc3, m_UI_Item_ArmyInBuildingDesc4,
        m_UI_Item_ArmyInBuildingDesc5,
    ];

    public void Show(BarracksRoster barracks) => Slots.Fill(barracks.Kinds.Count, (slot, i) =>
    {
        slot.SetIndex(i);
        slot.SetHead(SoldierProxy.GetArmyHeadIcon(barracks.Kinds[i]));
        slot.SetNum(ClientUtils.FormatComma(barracks.Serving(i)));
        // With 2 as the highest unlocked, slots 0 to 2 keep their colour and 3 and 4 turn grey.
        slot.SetGray(i > barracks.HighestUnlocked);

        // Those on a march are counted, but cannot be dismissed.
        slot.SetDissMissBtnShow(barracks.AtHome(i) > 0);
        slot.AddDissMissListener(index => ClickDissMiss(barracks, index));
    });

    /// <summary>
    /// The number at home is read from the roster at the click and capped to an int.
    /// </summary>
    private static void ClickDissMiss(BarracksRoster barracks, int index) =>
        UI.s_trainDissolve.Show(new TrainDissolveParam(barracks.Kinds[index].id, int.CreateSaturating(barracks.AtHome(index))));
}
