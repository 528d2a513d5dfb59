namespace Tables;

/// <summary>Function-guide steps.</summary>
public class GuideExDefine : GuideDefine // stage s starts at id s × 100 + 1 and steps through id + 1
{
    public int guideCancel;
    public int guideStartNext;
}
