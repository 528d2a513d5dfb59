/*
 * Each change of the field goes through OnInputValueChanged, which strips and shortens the text,
 * lets ProblemOf judge it and enables the buttons only for a good name. Price decides which of the
 * two buttons is visible, and both lead to OnClickOK. That passes the request to GemSpending, and
 * OnReply closes the window.
 */
using System.Text;
using System.Text.RegularExpressions;
using Protomsg;

namespace Client;

/// <summary>Renames the player for an item or its price in gems, and says what is wrong with a name while it is typed.</summary>
public sealed partial class ChangeNameMediator(SceneObject go) : WindowMediator<ChangeNameView>(go)
{
    private const int RuleText = 100513, LeftText = 730035, RenamedText = 100512;
    private const int NotAllowedText = 300128, TooShortText = 1928016, SpaceText = 1928017, EmptyText = 100014, SameText = 100510;

    /// <summary>In bytes of UTF-8, like <see cref="Longest"/>.</summary>
    private static int Shortest => Data.Config.playerNameLimit[0];

    private static int Longest => Data.Config.playerNameLimit[1];

    /// <summary>In gems; 0 for whoever has the item.</summary>
    private static int Price => Proxy<BagProxy>().GetItemNum(Data.Config.playerNameCostItem) > 0
        ? 0 : Data.Get<ItemDefine>(Data.Config.playerNameCostItem).price_gem;

    private GameInput Field => view.m_ipt_name_GameInput;

    protected override void Listen() => On([CmdConstant.ItemInfoChange, CmdConstant.UpdateCurrency], ShowPrice);

    protected override void BindUIData()
    {
        ShowPrice();
        view.m_lbl_des_LanguageText.Set(RuleText, Shortest, Longest);
        // Sets the counter and disables both buttons, since an empty name counts as a problem.
        OnInputValueChanged("");
        Field.TakeKeyboard();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_btn_cur.OnOrder(OnClickOK);
        view.m_btn_item.OnOrder(OnClickOK);
        Field.onValueChanged.AddListener(OnInputValueChanged);
    }

    /// <summary>
    /// Covers U+AC00 to U+D7FF, which holds the Hangul syllables.
    /// </summary>
    [GeneratedRegex("[\uac00-\ud7ff]+")]
    private static partial Regex Hangul();

    /// <summary>The text that says it; 0 for a good name.</summary>
    private static int ProblemOf(string name) =>
        name.Contains(' ') ? SpaceText
        : Encoding.UTF8.GetByteCount(name) < Shortest ? TooShortText
        : name == "" ? EmptyText
        : BannedWord.ChackHasBannedWord(name) ? NotAllowedText
        : name == Proxy<PlayerProxy>().PlayerName ? SameText
        : 0;

    private void OnInputValueChanged(string text)
    {
        var name = Hangul().Replace(ClientUtils.FilterEmoji(text), "");
        // Measured after the stripping, so removed characters use up none of the limit.
        if (Encoding.UTF8.GetByteCount(name) > Longest)
            name = ClientUtils.GetValidNameByLimitLength(name, Longest);
        if (name != text)
            Field.text = name;

        var problem = ProblemOf(name);

        // An empty field asks for a name by itself, and needs no reproach.
        view.m_lbl_error_LanguageText.text = name == "" || problem == 0 ? "" : Text(problem);
        // Counts bytes, not characters: with a limit of 15, four Latin letters leave 11, but four
        // Chinese characters of 3 bytes each leave 3.
        view.m_lbl_textCount_LanguageText.Set(LeftText, Longest - Encoding.UTF8.GetByteCount(name));
        // Goes by the problem and not by the error label, which stays blank for an empty name.
        view.m_btn_cur.Enable(problem == 0);
        view.m_btn_item.Enable(problem == 0);
    }

    private void ShowPrice()
    {
        view.m_btn_cur.SetVisible(Price > 0);
        view.m_btn_item.SetVisible(Price == 0);
        view.m_btn_cur.ShowGems(Price);
        view.m_btn_item.SetNum(" x 1");
    }

    private void OnClickOK()
    {
        // Read once at the tap, so later typing does not change the name that is sent. The price
        // is handed over as a function and can be read anew.
        var name = Field.text;
        GemSpending.Ask(
            () => Price, () => Request<MsgGS2CLRenameReply>(() => Proxy<PlayerProxy>().SendRenameRequest(name), OnReply));
    }

    private void OnReply(MsgGS2CLRenameReply reply)
    {
        // The tip uses the name from the reply and appears only on success; the window closes
        // either way.
        if (reply.ErrorCode == 0)
            Tip.CreateTip(Text(RenamedText, reply.Name)).Show();
        Close();
    }
}
