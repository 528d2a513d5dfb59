/*
 * Plants one reference to something that does not exist in a small checkout and expects the
 * content check to report that and nothing else. The constructor writes what the cases lean on:
 * texts, tables, templates, clips, sounds, sprites and code that reads them. A case then adds one
 * file, runs the check and looks for a single "missing" line in the report. A gap among the
 * constructor's files would show up as a further line and fail the cases.
 */
namespace Content.Tests;

public sealed class ContentCheckTests : IDisposable
{
    private const string Code = "src/Client/Feature.cs";
    private const string Template = "assets/ui/UI_Win_Test.xml";

    private readonly ScratchCheckout _checkout = new();
    private readonly StringWriter _report = new();

    public ContentCheckTests()
    {
        _checkout.Write("assets/texts/en/test.txt", "100001 Known");
        _checkout.Write("assets/texts/de/test.txt", "100001 Bekannt");
        // Lacks 100002 in the last case just as German does, yet only the German gap may be
        // reported there.
        _checkout.Write("assets/texts/jp/test.txt", "# Just begun, so it is not asked for the other texts.\n100001 既知");
        _checkout.Write("assets/tables/LanguageSet.csv", "ID,enumSwitch\n15,1\n22,0");
        _checkout.Write("assets/tables/Cave.csv", "id\n1");
        _checkout.Write("assets/tables/BuffType.csv", "buff_id\n805");
        // None counts as 0 and Trading follows Scouting as 5, so of the types 4, 5 and 6 in the
        // TaskMain case only 6 has no member.
        _checkout.Write("src/Client/EnumTaskType.cs", "public enum EnumTaskType\n{\n    None,\n    Scouting = 4,\n    Trading,\n}");
        _checkout.Write("assets/ui/rows.templates.xml", """<templates><rect name="UI_Row"/></templates>""");
        _checkout.Write("assets/ui/moves.anim", "clip Show");
        // Go is played under the name of its state, Show, but measured under its own: Play("Go")
        // is reported, GetClipLength("Go") is not.
        _checkout.Write("assets/ui/rows.anim", "clip Rest\nclip Go state=Show\nclip Hide");
        // Ties the name pl_row to the clips of rows.anim, through which the calls on
        // m_pl_row_Animator are judged.
        _checkout.Write("assets/ui/UI_Moving.xml", """<rect><rect name="pl_row" Animator.clips="rows"/></rect>""");
        // Reads the columns of the table cases, which would otherwise be reported as having no
        // reader. The case for maxstack_num relies on its absence here.
        _checkout.Write("src/Client/Reader.cs", """
            Use(row.name, row.l_buttonDes, row.icon, row.item, row.type, row.itemid, row.heroModel, row.add, row.randomType,
                row.enumSwitch, row.gem, row.num, row.step, row.guideNode, row.targetMin, row.targetMax, "Show", "Hide");
            """);
        _checkout.Write("assets/audio/global.bank.txt", "Sound_Known play=click");
        // Sprites are looked up in the built list of the atlas: the folder ui and the key known
        // make ui[known].
        _checkout.Write("build/content/atlases/ui/kit.json", """{"pages":["p.png"],"sprites":{"known":{"page":0,"rect":[0,0,1,1]}}}""");
    }

    public void Dispose()
    {
        _checkout.Dispose();
        _report.Dispose();
    }

    /// <summary>
    /// Most cases mix valid references with a lost one, and the valid ones show what must stay
    /// silent. In code that includes names put together at run time, such as "UI_" + name or 5 + n,
    /// and a text id inside a comment. In a ranking the places must follow on without gap or
    /// overlap: after 1 to 3 the next row has to start at 4, so a start at 10 lacks place 4, and a
    /// start at 3 gives place 3 twice.
    /// </summary>
    [Theory]
    [InlineData(Code, """Load("ui[known]", "ui[lost]", $"ui[{name}]", list[index]);""", "sprite ui[lost]")]
    [InlineData(Code, "getText(ok ? 100001 : 100002); getText(300200 + province); Tip(n * 100000); Pay(500_000);", "text 100002")]
    [InlineData(Code, "Pay(500000); // nothing\nconst int TitleText = 100003;\n// getText(100004)", "text 100003")]
    [InlineData(Code, """Instantiate("UI_Row", Done); Instantiate("UI_Lost", Done); Instantiate("UI_" + name);""", "template UI_Lost")]
    [InlineData(Code, """Play("Sound_Known"); Play("Sound_Lost"); Play("Sound_" + name);""", "sound Sound_Lost")]
    [InlineData(Code, "QueryRecord<CaveDefine>(1); QueryRecord<CaveDefine>(2); QueryRecord<CaveDefine>(5 + n);", "row Cave:2")]
    [InlineData(Code, """m_pl_row_Animator.Play(isOn ? "Show" : "Go"); m_img_bar_Animation.Play("Hide");""", "clip Go of pl_row")]
    [InlineData(Code, """After(m_pl_row_Animator.GetClipLength("Go")); After(m_pl_row_Animator.GetClipLength("Hidden"));""", "clip Hidden of pl_row")]
    [InlineData("assets/ui/more.anim", "clip Rest\nclip Hide\nclip Hiding\nclip Left_On", "player of the clip Hiding")]
    [InlineData(Template, """<image showAni="moves[Show]" sprites="ui[known], ui[lost]" icon="ui[star{i}]"/>""", "sprite ui[lost]")]
    [InlineData(Template, """<image sprite="ui[known"/>""", "sprite ui[known")]
    [InlineData(Template, """<rect><label languageId="100001"/><label LanguageText.languageId="7"/></rect>""", "text 7")]
    [InlineData(Template, """<list rows="@UI_Row, @UI_Lost, @UI_Win_Test" sample.text="@Edric hello"/>""", "template UI_Lost")]
    [InlineData("assets/tables/Item.csv", "item_id,name,l_buttonDes,icon\n1,100002|5,100001,ui[known]", "text 100002")]
    [InlineData("assets/tables/Item.csv", "item_id,maxstack_num\n1,5", "reader of the column Item.maxstack_num")]
    [InlineData("assets/tables/Item.csv", "item_id,icon\n1,ui[known]\n2,ui[known", "sprite ui[known")]
    [InlineData("assets/tables/Item.csv", "item_id,icon\n1,ui[known]\n2,ui(known)", "sprite ui(known)")]
    [InlineData("assets/tables/RewardDrop.csv", "groupid,id,num,randomType\n1,1,1,1", "odds of RewardDrop:1,1")]
    [InlineData("assets/tables/RechargeFund.csv", "id,gem\n1,1000\n2,1500\n3,1200", "growth of RechargeFund:3, which is worth 1200 after 1500")]
    [InlineData("assets/tables/AllianceDonateRanking.csv", "ID,type,targetMin,targetMax\n1,1,1,3\n2,1,10,4\n3,1,11,30", "prize for place 4 of AllianceDonateRanking:1")]
    [InlineData("assets/tables/AllianceDonateRanking.csv", "ID,type,targetMin,targetMax\n1,1,1,3\n2,1,3,10", "prize of its own for place 3 of AllianceDonateRanking:1")]
    [InlineData("assets/tables/Hero.csv", "hero_id,heroModel\n1,hero_lost", "skeleton hero_lost")]
    [InlineData("assets/tables/ChooseInfluence.csv", "id,add\n1,805*50", "rule for the bonus 805")]
    [InlineData("assets/tables/TaskMain.csv", "id,type\n1,4\n2,5\n3,6", "member of EnumTaskType: 6; there are 0 None, 4 Scouting, 5 Trading")]
    [InlineData("assets/tables/GuideEx.csv", "ID,step,guideNode\n1,1,UI_Row(Clone)/2\n2,2,UI_Row/pl_lost", "object pl_lost")]
    [InlineData("assets/texts/en/more.txt", "100002 Lost in German\n100003 <b>{0}</b>/{1}", "translation de:100002")]
    public void WhatNobodyProvidesFailsTheCheck(string file, string text, string missing)
    {
        _checkout.Write(file, text);

        Assert.False(new ContentCheck(_checkout.Workspace, _report).Run());
        // Other lines of the report are ignored, and Single fails on no match as well as on two.
        var line = Assert.Single(_report.ToString().Split(Environment.NewLine), line => line.Contains("): missing"));
        Assert.EndsWith($"): missing {missing}", line);
        Assert.Contains(Path.GetFileName(file), line);
    }
}
