/*
 * Draws a hero's portrait, level badge, frame and glow, and chooses the frame for troops on the
 * map. The SetHero overloads find a hero's row and pass it to Show, which loads the icon and then
 * the quality frame. Both quality frames and map frames end in SetFightArmyRare, which loads them
 * into the same image, so the last call decides what is seen. The badge has its own state,
 * m_isEmpty, shared by SetLevel, HideLv and SetEmpty.
 */
namespace Client;

/// <summary>A hero's portrait with its level, in a frame that tells its quality or, on the map, whose troop it leads.</summary>
public partial class UI_Model_CaptainHead_SubView
{
    private const int LevelAndNameText = 300015;
    private const int ScoutQuality = 2;

    /// <summary>
    /// True once SetEmpty has found the badge visible and hidden it; SetLevel reads it to know
    /// whether it may show the badge again.
    /// </summary>
    private bool m_isEmpty;

    /// <summary>
    /// Built on first use, so a portrait that is asked for no effect creates none. It works on the
    /// same image that carries the frame.
    /// </summary>
    private AwakenedGlow Glow => field ??= new(m_pl_effect.Object, m_UI_Model_CaptainHead_PolygonImage);

    /// <summary>The frame of a march.</summary>
    public static string GetArmyRare(LandObjDataBase? armyData)
    {
        if (armyData == null)
            return RS.HudHeroWhite;
        if (armyData is IEntityOwnerData { IsPlayerHave: true })
        {
            var isLedByAnother = armyData is ArmyLandObjData { isRally: true } rally && rally.playerRid != Proxy<PlayerProxy>().Rid;
            return isLedByAnother ? RS.HudHeroBlue : RS.HudHeroGreen;
        }

        return GuideLimits.CampOf(armyData) switch
        {
            HUDHelp.TroopCampColor.Blue => RS.HudHeroBlue,
            HUDHelp.TroopCampColor.Red => RS.HudHeroRed,
            _ => RS.HudHeroWhite,
        };
    }

    /// <summary>The frame of whatever fights on the map.</summary>
    public static string GetFightArmyRare(LandObjDataBase data)
    {
        // Tested before the owner, so an object of these families takes the monster frame even if
        // it carries owner data.
        if (data.Family is MapFamily.Monster or MapFamily.Fort)
            return RS.MonsterFightArmyFrame;
        if (data is not IEntityOwnerData owner)
            return RS.OtherMapFightFrame;

        // The player's own troop is excluded first and so goes on to the overload, which gives it
        // the player's frame.
        return owner.PlayerRid != Proxy<PlayerProxy>().Rid && MarchTargets.IsFoughtByUs(data.objectId)
            ? RS.MonsterFightArmyFrame
            : GetFightArmyRare(owner.GuildId, owner.PlayerRid);
    }

    public static string GetFightArmyRare(long guildID, long rid)
    {
        if (guildID == 0 && rid == 0)
        {
            Log.Warning("战斗头像边框数据获取错误！！所属Rid和联盟ID都为0");
            return "";
        }

        var player = Proxy<PlayerProxy>();
        if (rid == player.Rid)
            return RS.PlayerFightArmyFrame;
        // Guild 0 means no guild here and must not match a player whose GuildId is also 0.
        return guildID != 0 && guildID == player.GuildId ? RS.AllianceFightArmyFrame : RS.OtherMapFightFrame;
    }

    /// <param name="hero">Glows if it is awakened.</param>
    /// <param name="isAddM">Takes the smaller effect.</param>
    public void SetHero(HeroProxy.Hero? hero, bool isAddM = false)
    {
        if (hero == null)
            return;

        Show(hero.config);
        // Comes after Show, because Show sets the plain frame that the effect builds on.
        SetEffect(hero.config.hero_quality, hero.config.hero_id, isAddM);
    }

    public void SetHero(HeroProxy.Hero? hero, long lv)
    {
        if (hero == null)
            return;

        Show(hero.config);
        SetLevel(lv);
    }

    public void SetHero(int id) => Show(Data.Find<HeroDefine>(id));

    public void SetHero(long id, long lv)
    {
        SetHero((int)id);
        SetLevel(lv);
    }

    /// <returns>The hero's level and name, for a caption.</returns>
    public string LoadHeadID(long id, long lv)
    {
        // An id without a row leaves the former portrait in place and yields no caption.
        if (Data.Find<HeroDefine>((int)id) is not { } row)
            return "";

        Show(row);
        return Text(LevelAndNameText, lv, Text(row.l_nameID));
    }

    /// <summary>The watch tower of this level.</summary>
    public void LoadHeadDefID(int level) => SetIcon(Data.Find<CityArrowtowerLvDefine>(level)?.towerHead);

    public void LoadGuardTowerHeadFromTroopDefID(int troopId) =>
        SetIcon(Data.All<CityArrowtowerLvDefine>().FirstOrDefault(row => row.troop_id == troopId)?.towerHead);

    public void SetIcon(string? name)
    {
        // Without a name the former picture stays, and an image that SetEmpty hid stays hidden.
        if (string.IsNullOrEmpty(name))
            return;

        m_img_char_PolygonImage.SetVisible(true);
        ClientUtils.LoadSprite(m_img_char_PolygonImage, name);
    }

    /// <summary>
    /// Quality counts from 1 and the list from 0: quality 3 takes element 2. A quality outside the
    /// list gives null instead of throwing, and that null is passed on as the sprite name.
    /// </summary>
    public void SetRare(int rare) => SetFightArmyRare(RS.HeroQualityBg.ElementAtOrDefault(rare - 1));

    public void SetDefRare() => SetRare(ScoutQuality);

    /// <summary>Brings back the badge that <see cref="SetEmpty"/> took, but not one that the host hid.</summary>
    public void SetLevel(long level)
    {
        m_lbl_lv_LanguageText.text = $"{level}";
        // After SetEmpty, SetLevel(10) writes "10" and shows the badge again; after HideLv it
        // writes the text but the badge stays hidden.
        if (m_isEmpty)
            m_img_lvbg_PolygonImage.SetVisible(true);
        m_isEmpty = false;
    }

    public void HideLv()
    {
        // Forgets an earlier SetEmpty, so that a later SetLevel does not undo this hiding.
        m_isEmpty = false;
        m_img_lvbg_PolygonImage.SetVisible(false);
    }

    public void SetEmpty()
    {
        // Must read the badge before it is hidden below. The |= keeps the flag through a second
        // SetEmpty, which finds the badge already inactive and would otherwise clear it.
        m_isEmpty |= m_img_lvbg_PolygonImage.Object.Active;
        m_lbl_lv_LanguageText.text = "";
        m_img_lvbg_PolygonImage.SetVisible(false);
        m_img_char_PolygonImage.SetVisible(false);
    }

    /// <summary>Nothing puts the plain frame back, so <see cref="SetRare"/> comes first.</summary>
    public void SetEffect(int rare, int id, bool isAddM = false) => Glow.Show(rare, id, isAddM);

    public void SetEffect(int id, bool isAddM = false)
    {
        // A hero that GetHeroByID does not find leaves the effect as it was.
        if (Proxy<HeroProxy>().GetHeroByID(id) is { } hero)
            SetEffect(hero.config.hero_quality, id, isAddM);
    }

    public void LoadEffect(string effectName) => Glow.Load(effectName);

    public void SetArmyRare(LandObjDataBase? armyData) => SetFightArmyRare(GetArmyRare(armyData));

    public void SetFightArmyRare(LandObjDataBase data) => SetFightArmyRare(GetFightArmyRare(data));

    public void SetFightArmyRare(string? rare) => ClientUtils.LoadSprite(m_UI_Model_CaptainHead_PolygonImage, rare);

    /// <param name="name">"Flash", or "Empty" to end it.</param>
    public void Play(string name) => gameObject.Get<Animator>()?.Play(name);

    private void Show(HeroDefine? row)
    {
        if (row == null)
            return;

        SetIcon(row.heroIcon);
        SetRare(row.hero_quality);
    }
}
