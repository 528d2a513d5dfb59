/*
 * Walks the rows of both guide tables and looks for each target in the templates, without opening
 * a window. A step with a talk is not searched for a target; the others go to Check, which takes
 * the window or the HUD template according to findWay. Has follows a path name by name, and Mark
 * takes a HUD path apart.
 */
using System.Text.RegularExpressions;
using Engine;
using Tables;

namespace Client.Tests;

/// <summary>A step whose target does not exist would keep a newcomer before a locked screen: each path is held against the templates.</summary>
public sealed partial class GuideTableTests : ModelTest
{
    [Fact]
    public void Every_step_has_its_target_its_talk_and_its_place_in_the_stage()
    {
        // The ids of a stage must run without a gap and in table order: five steps of stage 3 are
        // 301 to 305.
        Assert.All(Data.All<GuideDefine>().GroupBy(step => step.stage), stage =>
            Assert.Equal(Enumerable.Range(1, stage.Count()).Select(step => (stage.Key * 100) + step), stage.Select(step => step.ID)));
        Assert.All(Data.All<GuideDefine>(), step =>
        {
            if (step.guideDialog > 0)
                Assert.Contains(Data.All<GuideDialogDefine>(), line => line.group == step.guideDialog);
            else
                Check(step.findWay, step.uiId, step.uiType, step.path, step.guideNode, $"Guide {step.ID}");
        });
        Assert.All(Data.All<GuideExDefine>().Where(step => step.guideDialog <= 0), step =>
            Check(step.findWay, step.uiId, step.uiType, step.path, step.guideNode, $"GuideEx {step.ID}"));
    }

    private static void Check(int findWay, int uiId, int uiType, string path, string guideNode, string step)
    {
        // Any other way of finding a target passes without a check.
        switch ((EnumFindWay)findWay)
        {
            case EnumFindWay.Window:
                // A path such as Page(Clone)/a/b is looked up as a/b in the template Page; a path
                // without that mark is looked up in the window's own template.
                var window = UIInfo.UIInfoDic[uiId];

                // A page that the window loads when it is chosen
                var (template, part) = path.Split("(Clone)/") is [var page, var rest] ? (page, rest) : (window.assetName, path);
                var node = Assets.Require<SceneObject>(template).Find(part);
                Assert.True(node != null, $"{step}: {window.assetName} has no {path}");
                // For types 1 and 6 the path itself is the target. For the others it leads to a
                // list, and at least one of its row templates must contain guideNode.
                if (uiType is not (1 or 6))
                    Assert.True(node.Get<ListView>()!.ItemPrefabDataList.Exists(row => Has(Assets.Require<SceneObject>(row), guideNode)),
                        $"{step}: no row of {path} has {guideNode}");
                break;
            case EnumFindWay.Hud:
                var mark = Mark().Match(guideNode);
                // A guideNode that does not fit the pattern gives an empty layer and so fails
                // here, with the step in the message.
                Assert.True(Enum.TryParse<HUDLayer>(mark.Groups["layer"].Value, out _), step);
                // A name made of digits is accepted if any node below begins with
                // UI_Model_CommandBtn, because the template does not yet carry the row's number.
                Assert.True(Has(Assets.Require<SceneObject>(mark.Groups["template"].Value), mark.Groups["path"].Value), $"{step}: {guideNode}");
                break;
        }
    }

    /// <summary>A button of a building's menu is named after its row.</summary>
    private static bool Has(SceneObject root, string path) => path.Split('/').Aggregate<string, SceneObject?>(root, (parent, name) =>
        name.All(char.IsDigit) ? parent?.SelfAndDescendants().Find(child => child.Name.StartsWith("UI_Model_CommandBtn", StringComparison.Ordinal))
            : parent?.Find(name)) != null;

    /// <summary>
    /// Takes pl_city/Menu(Clone)/a/b apart into the layer city, the template Menu and the path a/b.
    /// </summary>
    [GeneratedRegex(@"^pl_(?<layer>\w+)/(?<template>\w+)\(Clone\)/(?<path>.+)$")]
    private static partial Regex Mark();
}
