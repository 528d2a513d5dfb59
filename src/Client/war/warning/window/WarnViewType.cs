/*
 * Tells UI_Win_WarnMediator whether to show the list or one warning's details.
 */
namespace Client;

public enum WarnViewType
{
    Preview,
    Detail,
}
