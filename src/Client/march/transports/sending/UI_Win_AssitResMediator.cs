/*
 * Loads a caravan with food, wood, stone and gold for a guild member and queues the request that
 * sends it. InitData must run before BindUIData, which fills the window from the ally and the
 * CaravanLoad found there. Sliders and number fields both end in RefSliderView, which has
 * CaravanLoad limit the wish and writes the accepted amount back to both. One index, in the order
 * of CaravanLoad.Resources, ties together the amounts, the rows of the window and the load.
 */
using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>Loads a caravan for an ally. It is opened with the ally's id.</summary>
public sealed class UI_Win_AssitResMediator(SceneObject go) : HallStandInMediator<UI_Win_AssitResView>(go)
{
    private const int SendText = 730258, SoonText = 184001, TaxText = 184000, LoadText = 300001, NoMarchText = 184030;
    private const double ClosingDelay = 0.01;
    private const string HeadEffect = "UI_10031";

    /// <summary>
    /// What the player owns of each resource beyond the amount that the storage keeps back; the
    /// upper bound of every wish.
    /// </summary>
    private readonly long[] m_sendable = new long[CaravanLoad.Resources.Length];
    private long m_targetRid;
    private GuildMemberData? m_mapObjectInfoEntity;
    private CaravanLoad m_load = null!;
    private UI_Item_AssitResItem_SubView[] m_items = [];
    /// <summary>
    /// Set once a request is queued, so that a second click cannot queue the same load again; focus
    /// clears it for the next use.
    /// </summary>
    private bool m_isSent;

    public override void WinFocus() => m_isSent = false;

    protected override void InitData()
    {
        m_targetRid = OpenData(0L);
        m_mapObjectInfoEntity = Proxy<AllianceProxy>().GetGuildMember(m_targetRid);
        var post = Data.Find<BuildingFreightDefine>(Proxy<CityBuildingProxy>().GetMaxLevelofType(EnumCityBuildingType.TradingPost));
        // Without a trading post row the capacity is 0, so every wish is cut to 0 and the send
        // button stays disabled.
        m_load = new CaravanLoad(post?.capacity ?? 0, post?.tax ?? 0);
        // The tax is in thousandths, so a tenth of it is the percentage: 250 gives 25.
        view.m_lbl_tax_LanguageText.Set(TaxText, ClientUtils.FormatPercent((post?.tax ?? 0) / 10m) + "%");
    }

    protected override void BindUIData()
    {
        // An unknown ally leaves the rows unbound and the load empty, and a click on send then
        // returns at once.
        if (m_mapObjectInfoEntity is not { } ally)
        {
            TransportMsgGlobalMediator.TellNoAlly();
            After(ClosingDelay, Close);
            return;
        }

        view.m_lbl_name_LanguageText.text = ally.Name;
        view.m_UI_PlayerHead.LoadPlayerIcon2(ally.Head);
        CoreUtils.assetService.Instantiate(HeadEffect, effect =>
        {
            // The effect may arrive after the window has gone, and then has no parent to hang on,
            // so it is destroyed here.
            if (!view.gameObject.Exists())
            {
                CoreUtils.assetService.Destroy(effect);
                return;
            }

            effect.SetParent(view.m_pl_headEffect.Object);
            (effect.LocalPosition, effect.LocalScale) = (Vector3.Zero, Vector3.One);
        });

        var seconds = TravelTime(ally);
        view.m_UI_transport.SetText(Text(SendText));
        view.m_UI_transport.SetLine2TxtAndRebuildLayout(seconds < 1 ? Text(SoonText) : ClientUtils.FormatCountDown(seconds));
        ShowResources();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_transport.OnOrder(OnTransportBrnClick);
    }

    /// <summary>
    /// Distance between the two castles over the speed, cut to whole seconds. A transportSpeed of
    /// 2000 with a bonus of 0.5 gives 2 * 1.5 = 3, so a way of 100 takes 33. A speed of 0 gives 0,
    /// which the caller shows as SoonText.
    /// </summary>
    private static int TravelTime(GuildMemberData ally)
    {
        var speed = Data.Config.transportSpeed / 1000f
            * (1 + Proxy<PlayerAttributeProxy>().GetCityAttribute(PlayerExtendAttribute.KExtendAttrkIncRateTransportSpeed).value);
        var way = Vector2.Distance(
            PosHelper.ServerPosToClientV2(ally.CastlePos ?? new vector2d()), Proxy<CityBuildingProxy>().RolePos);
        return speed > 0 ? (int)(way / speed) : 0;
    }

    private void ShowResources()
    {
        var player = Proxy<PlayerProxy>();
        var store = Data.Find<BuildingStorageDefine>(Proxy<CityBuildingProxy>().GetMaxLevelofType(EnumCityBuildingType.Storage));
        long[] owned = [player.Food, player.Wood, player.Stone, player.Gold];
        long[] kept = [store?.foodCnt ?? 0, store?.woodCnt ?? 0, store?.stoneCnt ?? 0, store?.goldCnt ?? 0];
        m_items = [view.m_UI_Item_AssitResItem1, view.m_UI_Item_AssitResItem2, view.m_UI_Item_AssitResItem3, view.m_UI_Item_AssitResItem4];
        foreach (var (index, item) in m_items.Index())
        {
            // Owning 5000 while the storage keeps 8000 gives 0 to send, not -3000.
            m_sendable[index] = Math.Max(0, owned[index] - kept[index]);
            // The maximum stays at least 1 so that the slider has a range even with nothing to
            // send; it is locked in that case.
            var slider = item.m_pb_bar_GameSlider;
            (slider.MaxValue, slider.WholeNumbers) = (Math.Max(1, m_sendable[index]), true);
            slider.Interactable = m_sendable[index] > 0;
            ClientUtils.LoadSprite(item.m_img_icon_PolygonImage, Data.Find<CurrencyDefine>((int)CaravanLoad.Resources[index])?.iconID);
            slider.ValueChanged.AddListener(value => RefSliderView(index, (long)value));
            item.m_ipt_count_GameInput.onValueChanged.AddListener(text =>
            {
                // RefSliderView writes to this field while it is unfocused, and without the test
                // that text would come back as typed input.
                if (item.m_ipt_count_GameInput.isFocused)
                    OnTyped(index, text);
            });
            item.m_ipt_count_GameInput.onEndEdit.AddListener(text => OnTyped(index, text));
            RefSliderView(index, 0);
        }
    }

    private void RefSliderView(int resource, long wished)
    {
        // Put may accept less than the wish. With a capacity of 1000, a tax of 100 and the other
        // rows empty, a wish of 2000 would deliver 1800, so it is cut to 1111, of which 1000
        // arrive.
        var given = m_load.Put(resource, Math.Min(wished, m_sendable[resource]));
        // Setting the value with notification would call this method again through the slider's
        // listener.
        m_items[resource].m_pb_bar_GameSlider.SetValueWithoutNotify(given);
        if (!m_items[resource].m_ipt_count_GameInput.isFocused)
            m_items[resource].m_ipt_count_GameInput.text = ClientUtils.FormatComma(given);
        view.m_lbl_capatiy_LanguageText.Set(LoadText, ClientUtils.FormatComma(m_load.Total), ClientUtils.FormatComma(m_load.Capacity));
        view.m_lbl_taxRate_LanguageText.text = $"-{ClientUtils.FormatComma(m_load.Tax)}";
        view.m_UI_transport.Enable(!m_load.IsEmpty);
    }

    /// <summary>A load is a whole number, so points and commas only group its digits, whatever the language.</summary>
    private void OnTyped(int resource, string text)
    {
        var number = string.Concat(text.Where(letter => letter is not ('.' or ',') && !char.IsWhiteSpace(letter))
            .Select(GameInput.ToUsualDigit));
        // "12.500" becomes 12500. Empty text, letters or a number too large for a long count as 0,
        // and Put raises a negative one to 0.
        RefSliderView(resource, long.TryParse(number, CultureInfo.InvariantCulture, out var typed) ? typed : 0);
    }

    private void OnTransportBrnClick()
    {
        if (m_isSent || m_load.IsEmpty)
            return;

        // The ally may have left the guild since the window opened, so membership is checked at
        // the click.
        var (alliance, marches) = (Proxy<AllianceProxy>(), Proxy<TroopProxy>());
        if (!alliance.HasJoinGuild() || !alliance.IsGuildMember(m_targetRid))
        {
            TransportMsgGlobalMediator.TellNoAlly();
            Close();
            return;
        }

        if (marches.GetAllTroopCount() >= ArmyFigures.Slots())
        {
            Tip.CreateTip(NoMarchText, Tip.TipStyle.Middle).Show();
            return;
        }

        // The request is built inside the callback, so the index, target and load are read when
        // its turn comes; m_load and m_targetRid must keep their values until then.
        alliance.IsShowFromGuildMain = false;

        // The next caravan takes the place after the last, so it waits until that has one.
        marches.Departure.InTurn(() => marches.Departure.Send(new MsgCL2GSTransportRequest
        {
            TransportIndex = (uint)Proxy<TransportProxy>().CreateNewIndex(),
            Command = new TransportCommand
            {
                CommandType = TransportCommandType.KTransportCommandTypeGuild,
                TargetId = (ulong)m_targetRid,
                CommandPackage = new TransportPackage
                {
                    PackageType = TransportPackageType.KTransportPackageTypeGuild,
                    GuildPackage = new GuildTransportPackage { ResourceSet = { m_load.ToWire() } },
                },
            },
        }));
        m_isSent = true;
        Close();
    }
}
