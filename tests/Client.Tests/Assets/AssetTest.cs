/*
 * Prepares a client whose templates the derived tests know exactly. The constructor writes the
 * files, boots the client and only then mounts the folder, so the templates must be on disk before
 * Mount. Derived tests ask through Service or Make and let time pass with Pass, which drives the
 * release scans.
 */
namespace Client.Tests;

/// <summary>Starts the modules with a few templates of the test's own mounted over the content.</summary>
public abstract class AssetTest : ClientTest
{
    protected AssetTest()
    {
        Write("templates/world/test.templates.xml", """
            <templates>
              <object name="Plain"/>
              <object name="Pooled" add="ObjectPoolItem"><object name="part"/></object>
              <object name="Spark" add="ObjctPoolAutoDespawn" m_despawn_delay="0.5"/>
              <Animator name="Walker" clips="walker">
                <ObjectPoolAnimatorItem>
                  <m_animatorDeaultStateInfos><item Animator="." DefaulStatus="Stand"/></m_animatorDeaultStateInfos>
                </ObjectPoolAnimatorItem>
                <object name="leg"/>
              </Animator>
              <scene name="Cave"><object name="Stalactite"/></scene>
            </templates>
            """);
        Write("templates/world/walker.anim", "clip Walk\n  leg position 0: 1 0 0\nclip Stand\n  leg position 0: 2 0 0\n");
        // The list names a template that does not exist, Nowhere, so warming up has to cope with a
        // failed load too.
        Write("templates/data/PreWarmUpAssets.xml", """
            <AddressAssetProfile>
              <m_warmUpAssets>
                <item assetName="Nowhere" instanceNum="1"/>
                <item assetName="Plain" instanceNum="1"/>
                <item assetName="Pooled" instanceNum="3" showActiveFalse="true"/>
              </m_warmUpAssets>
            </AddressAssetProfile>
            """);
        Boot();
        Assets.Mount(Path.Combine(DataFolder, "templates"));
    }

    protected static IAssetService Service => CoreUtils.assetService;

    protected void Write(string path, string text) => Files.Write(Path.Combine(DataFolder, path), text);

    /// <summary>
    /// Instances arrive in a later frame, so this steps until the callback has run. A missing
    /// template also ends the wait, since it is answered with a marked object.
    /// </summary>
    protected SceneObject Make(string name)
    {
        SceneObject? made = null;
        Service.Instantiate(name, result => made = result);
        StepUntil(() => made != null, name);
        return made!;
    }

    /// <summary>Lets time pass in long frames.</summary>
    protected void Pass(int seconds)
    {
        // Each second is a single frame, so Pass(10) gives the service ten frames only. Limits per
        // frame and limits in seconds therefore both apply to the number passed.
        for (; seconds > 0; seconds--)
            Clock.Step(1);
    }
}
