/*
 * Saves, loads and deletes march presets through the shared troopSave store. The two mode toggles
 * lead to OnModeChosen, which puts the mode into the store, opens the presets panel and fills the
 * slots; a tapped slot then goes to Use, which reads that mode back to choose between Save and
 * Read. Read puts the preset into the draft and calls changed, so that the window redraws heroes
 * and soldiers. Save and Delete redraw nothing themselves: the window's mediator calls ShowSlots,
 * ShowKnobs, ShowCount and JumpTo when their messages arrive.
 */
using static Client.MarchSidePanels;

namespace Client;

/// <summary>The presets of the march window: the list of all slots, and the knobs of one colour at the window's edge.</summary>
internal sealed class MarchPresetsPanel(UI_Win_CreateArmyView view, MarchDraft draft, MarchSidePanels panels, Action changed)
{
    private const int ReadHint = 200019, SaveHint = 200018, FirstColourName = 200077;
    private const int OverwriteText = 200073, OverwriteTitle = 200074, DeleteText = 200086, DeleteTitle = 200115;
    private const int LoadedText = 200075, SavedText = 200085, NoSoldiersText = 200076, HeroAwayText = 200080, NotKeptText = 1965028;
    /// <summary>
    /// NumberOf and ColoursAfter count with these two, so they have to agree with how the store
    /// divides its slots among the colours.
    /// </summary>
    private const int SlotsOfColour = 5, Colours = 3;

    /// <summary>
    /// The colour whose knobs are on display. ShowKnobs sets it, and TurnPage looks for the next
    /// colour from here.
    /// </summary>
    private TroopSaveNumType m_colour = TroopSaveNumType.Blue;

    private static TroopSave Store => Proxy<TroopProxy>().troopSave;

    /// <summary>Each colour counts its slots from 1.</summary>
    public static int NumberOf(int slot) => ((slot - 1) % SlotsOfColour) + 1;

    /// <summary>
    /// The store is initialised before it is asked which colours hold presets. With none at all,
    /// the knobs start at blue with an empty list.
    /// </summary>
    public void Bind()
    {
        view.m_ck_sll_GameToggle.ValueChanged.AddListener(_ => OnModeChosen());
        view.m_ck_sls_GameToggle.ValueChanged.AddListener(_ => OnModeChosen());
        view.m_btn_back_GameButton.OnClick(() => panels.Show(Panel.None));
        // Passes the opposite of the present delete state, so the same button turns deleting on
        // and off. A row shows its delete button while its preset has isDelete set.
        view.m_btn_set_GameButton.OnClick(() => Store.UpdateAllSave(!Store.GetIsDelete()));
        view.m_btn_refresh_GameButton.OnClick(TurnPage);

        Store.Init();
        Store.UpdateAllSave(false);
        ShowKnobs(ColoursAfter(TroopSaveNumType.Red).FirstOrDefault(Store.IsContainsData, TroopSaveNumType.Blue));
        ShowCount();
    }

    /// <summary>
    /// Rows count from 0 and slots from 1, hence index + 1. An empty slot is tapped on its
    /// background and a filled one on its button; both lead to Use.
    /// </summary>
    public void ShowSlots() => view.m_list_View_save_ListView.Fill<UITroopsSaveItemView>(TroopSave.SaveNum, (row, index) =>
    {
        var slot = index + 1;
        row.Show(slot, Store.GetData(slot));
        row.m_pl_def_img_bg_GameButton.OnClick(() => Use(slot));
        row.m_btn_save_GameButton.OnClick(() => Use(slot));
        row.m_btn_delete_GameButton.OnClick(() => Ask(DeleteText, DeleteTitle, slot, () => Delete(slot)));
    });

    public void ShowCount()
    {
        view.m_lbl_saveData_LanguageText.text = $"{Store.GetDataCount()}/{TroopSave.SaveNum}";
        // Turning the page needs a second colour with presets to turn to, and loading needs at
        // least one preset.
        view.m_btn_refresh_GameButton.SetVisible(Store.GetDataTypeCount() >= 2);
        view.m_ck_sll_GameToggle.SetVisible(Store.GetDataCount() > 0);
    }

    public void ShowKnobs(TroopSaveNumType colour)
    {
        m_colour = colour;
        // Copies the presets into an array; a colour for which the store gives null gets an empty
        // list.
        SaveData[] presets = [.. Store.GetSaveDataByType(colour) ?? []];
        view.m_list_SaveIndex_View_ListView.Fill<UI_Item_Save_IndexView, SaveData>(presets, (knob, preset) =>
        {
            knob.Show(preset);
            // A knob loads its preset whatever mode the toggles are in, unlike a tap on a slot,
            // which goes through Use.
            knob.m_img_Background_GameButton.OnClick(() =>
            {
                view.m_list_View_save_ListView.ScrollPanelToItemIndex(preset.id - 1);
                Read(preset);
            });
        });
    }

    /// <summary>To the first preset of that colour, or of any if it has none left.</summary>
    public void JumpTo(TroopSaveNumType colour)
    {
        if (Store.GetNextTroopSaveNumType(colour) is not { } preset)
            return;

        // Takes the colour from the preset found, not from the argument, because the store may
        // have answered with another colour.
        ShowKnobs(preset.type);
        ShowSlots();
        // Row id - 1 would be the preset itself; one less keeps the slot before it in sight.
        // Preset 7 scrolls to index 5, which is slot 6, and preset 1 stays at 0.
        view.m_list_View_save_ListView.ScrollPanelToItemIndex(Math.Max(preset.id - 2, 0));
    }

    /// <summary>
    /// The other colours in turn, then the given one last: 2 yields 3, 1, 2. So a search comes back
    /// to the same colour when no other has presets. The enum's values have to run from 1 to 3.
    /// </summary>
    private static IEnumerable<TroopSaveNumType> ColoursAfter(TroopSaveNumType colour) =>
        Enumerable.Range((int)colour, Colours).Select(number => (TroopSaveNumType)((number % Colours) + 1));

    /// <summary>
    /// The colour names are consecutive texts, so colour 2 is named by 200078. The slot is given by
    /// its number within the colour: slot 7 is number 2.
    /// </summary>
    private static string About(int text, int slot) =>
        Text(text, Text(FirstColourName + (int)TroopSave.GetTroopSaveNumType(slot) - 1), NumberOf(slot));

    private static void Ask(int text, int title, int slot, Action agreed) =>
        Alert.CreateAlert(About(text, slot), Text(title)).SetLeftButton().SetRightButton(agreed).SetDestructive().Show();

    private static void Delete(int slot)
    {
        // Fetched before the slot is deleted, since the second call still needs the preset and its
        // colour.
        if (Store.GetData(slot) is not { } preset)
            return;

        Store.DeleteSave(slot);
        Store.DeletSaveType(preset.type, preset);
    }

    private void OnModeChosen()
    {
        // Both toggles share this handler, so it reads their state instead of relying on which one
        // called. Loading wins if both are on.
        var mode = view.m_ck_sll_GameToggle.IsOn ? TroopSaveType.Read
            : view.m_ck_sls_GameToggle.IsOn ? TroopSaveType.Save
            : TroopSaveType.None;
        Store.SetSaveType(mode);
        // The toggle that is on can't be tapped, so a second tap doesn't switch the mode off; the
        // back button does that through the side panels.
        view.m_ck_sll_GameToggle.Interactable = mode != TroopSaveType.Read;
        view.m_ck_sls_GameToggle.Interactable = mode != TroopSaveType.Save;
        if (mode == TroopSaveType.None)
        {
            Store.UpdateAllSave(false);
            return;
        }

        panels.Show(Panel.Presets);
        view.m_lbl_des_LanguageText.Set(mode == TroopSaveType.Read ? ReadHint : SaveHint);
        ShowSlots();
    }

    private void TurnPage()
    {
        Store.RestSave();
        JumpTo(ColoursAfter(m_colour).FirstOrDefault(Store.IsContainsData));
    }

    /// <summary>
    /// When saving, an empty slot is filled at once and a filled one is overwritten after a
    /// question. In any other mode a filled slot is loaded and an empty one does nothing.
    /// </summary>
    private void Use(int slot)
    {
        var (preset, isSaving) = (Store.GetData(slot), Store.GetSaveType() == TroopSaveType.Save);
        if (isSaving && preset == null)
            Save(slot);
        else if (isSaving)
            Ask(OverwriteText, OverwriteTitle, slot, () => Save(slot));
        else if (preset != null)
            Read(preset);
    }

    private void Save(int slot)
    {
        var soldiers = draft.Soldiers.Counts;
        if (soldiers.Count == 0)
        {
            Tip.CreateTip(NoSoldiersText).Show();
            return;
        }

        // Whether to insert or update is decided here and not in Use, so it goes by what the slot
        // holds once the player has agreed.
        var isKept = Store.GetData(slot) == null
            ? Store.InsertSave(slot, TroopSave.GetTroopSaveNumType(slot), draft.CaptainId, draft.DeputyId, soldiers, isSerialization: true)
            : Store.UpdateSave(slot, draft.CaptainId, draft.DeputyId, soldiers);
        Tip.CreateTip(isKept ? About(SavedText, slot) : Text(NotKeptText)).Show();
    }

    private void Read(SaveData preset)
    {
        // Without its captain a preset isn't loaded at all, and the draft stays as it was. A
        // deputy who isn't free is just left out, as null.
        if (FreeHero(preset.heroId) is not { } captain)
        {
            Tip.CreateTip(HeroAwayText).Show();
            return;
        }

        if (Store.CheckFeatureArmys(preset.id))
            return;

        draft.Lead(captain, FreeHero(preset.viceId));
        // Take chooses what is free and returns the kinds that fall short: of 500 stored with 300
        // free, 300 go and the kind is named in the tip.
        var scarce = draft.Soldiers.Take(preset.solds.Select(kind => (kind.id, kind.num)));
        changed();
        Store.SetSelect(preset.type, preset.id);
        // Comes after SetSelect, because the rows draw their light from the preset's isSelect.
        ShowSlots();
        var names = string.Join(LanguageUtils.Culture.TextInfo.ListSeparator, scarce.Select(kind => Text(kind.ArmysCfg!.name)));
        Tip.CreateTip(names == "" ? About(LoadedText, preset.id) : Text(OrderChecks.NotEnoughSoldiers, names)).Show();

        HeroProxy.Hero? FreeHero(int id) => draft.FreeHeroes.Find(hero => hero.config.hero_id == id);
    }
}
