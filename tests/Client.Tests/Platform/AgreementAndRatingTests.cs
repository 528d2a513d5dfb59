/*
 * Runs agreement signing and app rating through the SDK without opening a window. Signing follows
 * a fixed path: ask for the status, prepare a file from it, sign that file, then ask again to see
 * what was recorded. The switches set the published version, whether it can wait, the rating mode
 * and which requests fail or come back empty, so each status is reached by changing them between
 * calls.
 */
using static Client.TessivAgreementSigningStatusValue;

namespace Client.Tests;

public sealed class AgreementAndRatingTests : PlatformTest
{
    private static TessivAgreementSigning Signing => Sdk.getAgreementSigning();

    [Fact]
    public void An_account_signs_each_version_once_and_can_take_it_back()
    {
        LogIn();
        var file = Ask(Signing.signing().informAsap).prepareFileToBeSigned();
        Assert.Equal("Accept", file.getLocalizedActionSign());
        Assert.Equal(["Terms of Service", "Privacy Policy"], file.getAgreements().Select(agreement => agreement.localizedName()));
        Assert.Contains("TessivAgreement: type: PrivacyPolicy\n", file.getAgreements()[1].ToString());

        // A failed signing must record nothing: the status still asks for renewal, and the same
        // file can be signed afterwards.
        Switches.Failures[SdkRequest.Sign] = "5";
        Assert.Equal("5", Await<TessivException>(done => Signing.sign(file, done)).getCode());
        Assert.Equal((int)ShouldRenew, Ask(Signing.requestStatus).getAgreeType());
        Switches.Failures.Clear();
        Assert.True(Await<TessivException>(done => Signing.sign(file, done)).isNone());

        Restart();
        LogIn();
        // The signature outlives the restart, so there is nothing left to prepare.
        Assert.True(Ask(Signing.signing().informKindly).prepareFileToBeSigned().isNull());
        var alert = Await<TessivAgreementTerminationAlert>(done =>
            Signing.termination().requestAssignedAgreements((_, _, texts) => done(texts)));
        Assert.Contains("terminate: Withdraw\n", alert.ToString());

        // Only version 1 is signed, so version 2 needs a new signature. As it can wait, informAsap
        // reports it as postponed, while informKindly still brings the file.
        Switches.AgreementVersion = 2;
        Switches.AgreementCanWait = true;
        Assert.Equal((int)ShouldRenewButPostponed, Ask(Signing.signing().informAsap).getAgreeType());
        Assert.Equal("2", Ask(Signing.signing().informKindly).prepareFileToBeSigned().getAgreements()[0].innerVersion());

        // Going back to the signed version shows that the renewed demand comes from the withdrawal
        // and not from a newer text.
        Switches.AgreementVersion = 1;
        Assert.True(Await<TessivException>(Signing.termination().terminate).isNone());
        Assert.Equal((int)ShouldRenew, Ask(Signing.requestStatus).getAgreeType());
    }

    [Fact]
    public void Without_a_session_or_a_status_there_is_nothing_to_sign()
    {
        Assert.Equal((int)NotNeedRequest, Ask(Signing.signing().informAsap).getAgreeType());
        // The agreements can be listed for reading without a session, although none has to be
        // signed.
        Assert.Equal(2, Await<int>(done => Signing.requestAssignedAgreements((_, assigned) => done(assigned.getAgreements().Count))));

        Switches.EmptyAnswers.Add(SdkRequest.AgreementStatus);
        Assert.True(Ask(Signing.signing().informAsap).prepareFileToBeSigned().isNull());
    }

    [Fact]
    public void A_review_request_has_the_outcome_of_its_mode()
    {
        // All four callbacks feed one result, so the type of the object tells which of them was
        // called.
        object Review() => Await<object>(done => Sdk.getAppRating().requestReview(x => done(x), x => done(x), x => done(x), x => done(x)));

        Assert.Equal(TessivAppRatingMode.Disable, Assert.IsType<TessivAppRatingStatus>(Review()).getMode());

        Switches.RatingMode = TessivAppRatingMode.Minimized;
        Assert.True(Await<TessivException>(Assert.IsType<TessivMinimizedAppRating>(Review()).goRating).isNone());

        Switches.RatingMode = TessivAppRatingMode.Standard;
        var rating = Assert.IsType<TessivStarndardAppRating>(Review());
        TrackedEvent? sent = null;
        StandIn.Outside.Tracked += tracked => sent = tracked;
        Await<TessivException>(done => rating.feedback(new TessivAppRatingFeedback(5, "fine", "1"), done));
        // The third argument of the feedback becomes the name of the tracked event and the second
        // its content.
        Assert.Equal(("1", "fine"), (sent!.Name, sent.Parameters["content"]));
        Assert.EndsWith("/feedback", Await<string>(rating.getFeedbackWebPageURL));

        Switches.Failures[SdkRequest.RequestReview] = "9";
        Assert.Equal("9", Assert.IsType<TessivException>(Review()).getCode());
    }

    private TessivAgreementSigningStatus Ask(Action<AgreementStatusCallback> request) =>
        Await<TessivAgreementSigningStatus>(done => request((_, status) => done(status)));
}
