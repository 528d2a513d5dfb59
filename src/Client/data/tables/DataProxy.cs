using System.Text;

namespace Client;

/// <summary>Prepares shared data after each scene reset: banned words, chat emoji, and the tables that windows need first.</summary>
public partial class DataProxy : GameProxy
{
    public const string ProxyNAME = "DataProxy";

    private const string BannedWordFile = "BadWordConfig";
    private const int InlineEmojiType = 1;

    private static readonly Action[] s_warmUp =
    [
        Load<RewardGroupDefine>, Load<RewardDropDefine>, Load<HeroDefine>, Load<ItemDefine>, Build<TaskSideDefine>, Load<CaveDefine>,
        Load<VillageDefine>, Load<StaticObjectConfigDefine>, Load<ActivityDefine>, Load<ActivityTaskDefine>, Load<VipDefine>,
        Load<VipAttDefine>, Build<ScienceDefine>, Load<CityBuildingLevelDefine>, Load<CityModelDataDefine>, Load<CityCastleLvDefine>,
        Load<CityWallLvDefine>, Load<CityBarracksLvDefine>, Load<SkillStatusDefine>, Load<EffectInfoDefine>, Load<SkillsDefine>,
    ];

    private Timer? m_dataPreloadTimer;

    public override void OnRegister()
    {
        Log.Info(" DataProxy register");
        if (!BannedWord.HasInited())
            CoreUtils.assetService.LoadFileAsync(Path.Combine(AppFolders.Content, BannedWordFile), InitBadWords);
        if (!EmojiMap.IsInit)
            InitEmoji();
        EmojiMap.IsInit = true;
        StartWarmUp();
    }

    /// <summary>A warm-up that is still running goes on to its end.</summary>
    public override void OnRemove() => Log.Info(" DataProxy remove");

    /// <summary>Starts filling the filter of banned words from the scrambled list; it is built over the next frames.</summary>
    public async void InitBadWords(byte[]? bytes)
    {
        if (BannedWord.HasInited() || bytes == null || bytes.Length == 0)
            return;

        CoreUtils.Decrypt(bytes);
        await BannedWord.InitBadWordAsync(Encoding.UTF8.GetString(bytes).Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries));
    }

    public void ClearPreloadTimer()
    {
        m_dataPreloadTimer?.Cancel();
        m_dataPreloadTimer = null;
    }

    public static void InitEmoji()
    {
        foreach (var emoji in CoreUtils.dataService.QueryRecords<ChatEmojiDefine>())
        {
            if (emoji.type == InlineEmojiType)
                LinkImageText.AddEmojiData(emoji.emojiKey, emoji.imgPath);
        }
    }

    private static void Load<T>() where T : class => CoreUtils.dataService.QueryTable<T>();

    private static void Build<T>() where T : class => CoreUtils.dataService.QueryRecords<T>();

    // One table a frame, so that no frame stalls.
    private void StartWarmUp()
    {
        var next = 0;
        ClearPreloadTimer();
        m_dataPreloadTimer = Timer.Start(0, null, looped: true, onUpdate: _ =>
        {
            if (next < s_warmUp.Length && !CoreUtils.IsClearCore)
                s_warmUp[next++]();
            else
                ClearPreloadTimer();
        });
    }
}
