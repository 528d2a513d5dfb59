using Protomsg;

namespace Client;

/// <summary>A stronghold of the barbarians, with a garrison under two heroes.</summary>
public sealed class BarbarianFortLandObjData : ArmedLandObjData, IAllMarchDot, IBarbarianFortData, IBattleStatusData, ISkillStatusData
{
    /// <summary>When it appeared, in server seconds.</summary>
    public long refreshTime;

    /// <summary>The rows of the first known id stay.</summary>
    public WorldBarbarianDefine? monsterDefine;
    public WorldMonsterTroopsDefine? monsterTroopsDefine;
    public HeroDefine? heroDefine1, heroDefine2;

    public override RssType objectType => RssType.BarbarianCitadel;

    public override int configId
    {
        set
        {
            base.configId = value;
            if (monsterDefine != null || (monsterDefine = RowOf<WorldBarbarianDefine>(value)) == null)
                return;

            monsterTroopsDefine = RowOf<WorldMonsterTroopsDefine>(monsterDefine.monster_id);
            heroDefine1 = Data.Find<HeroDefine>(monsterTroopsDefine?.heroID1 ?? 0);
            heroDefine2 = Data.Find<HeroDefine>(monsterTroopsDefine?.heroID2 ?? 0);
        }
    }

    public void Set(BarbarianFortData data) => refreshTime = (long)data.CreateTime;
}
