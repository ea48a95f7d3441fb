namespace Quendrix.Tests;

public class RateScreenTests : PlayedOffer
{
    public RateScreenTests()
    {
        Start();
        Chance.Seed(1);
    }

    [Fact]
    public void Five_caught_stars_lead_to_the_store_and_the_thanks_wait_for_the_return()
    {
        Show(QuendrixController.LoadRateScene);
        Until("Tap them as they fly by.");
        Seconds(0.5);
        Shot("rate-1-hint");
        var star = Scene.Find("StarFly")!;
        for (int caught = 1; caught <= 5; caught++)
        {
            Until(() => Math.Abs(star.Position.X) < 60);
            Tap(star, then: 50);
            if (caught == 3) Assert.True(Sees("Only two more!"));
        }
        Until("No, thanks");
        Seconds(1);
        Shot("rate-2-ask");
        Tap("Yes");
        Assert.Empty(outside.Opened);
        PassGate();
        Tap("Yes");
        Assert.Equal([StorePage], outside.Opened);

        SwitchWindows(secondsAway: 6);
        Assert.True(Sees("Thank you so much!"));
        AssertHomeAfter("rate stars");
    }

    [Fact]
    public void The_skip_button_makes_room_for_the_question()
    {
        Show(QuendrixController.LoadRateScene);
        TapWhenShown("Skip");
        Until("Write a review");
        Assert.False(Sees("Skip"));
    }

    [Theory]
    [InlineData("Close", "rate back")]
    [InlineData("Skip,Yes", "rate review")]
    [InlineData("Skip,No", "rate no")]
    [InlineData("Skip,Close", "rate back")]
    public void Each_way_out_reports_its_answer(string buttons, string answer)
    {
        Show(QuendrixController.LoadRateScene);
        foreach (string name in buttons.Split(',')) TapWhenShown(name);
        if (Captcha.IsInstance) PassGate();
        AssertHomeAfter(answer);
        Assert.Equal(answer == "rate review" ? 1 : 0, outside.Opened.Count);
    }
}
