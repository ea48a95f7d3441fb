namespace Quendrix.Tests;

public class SystemTaskTests : PlayedTask
{
    const int ShopLesson = 901, Shop = 3, Stories = 2, SamplerShop = 18, UserInfo = 19, Album = 20;

    [Fact]
    public void A_long_shop_scrolls_and_the_end_of_a_drag_opens_nothing()
    {
        ChangeTask(Shop, task =>
        {
            var answers = task["data"]["answers"];
            for (int id = 4; id <= 6; id++)
            {
                var answer = answers.Items[1].Clone();
                answer["id"] = id;
                answers.Add(answer);
            }
            task["data"]["answers_to_show"] = 6;
        });
        OpenTask(Shop, ShopLesson);
        Shot("shop-long");
        Drag(At("Offer 3"), At("Offer 3") + new Vec2(0, 520), frames: 20, then: 600);
        Assert.False(HandHelper.isAnimation);
        Shot("shop-scrolled");
        Assert.Equal(Shop, TaskModel.taskId);
        Tap("Offer 6");
        WaitForTask(Stories);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_card_of_the_shop_can_show_a_figure()
    {
        ChangeLesson(lesson =>
        {
            Json FirstAnswer(int id) => lesson["tasks"].Items.Single(task => task["id"].AsInt() == id)["data"]["answers"].Items[0];
            FirstAnswer(SamplerShop)["skel"] = FirstAnswer(Album)["skel"].Clone();
        });
        OpenTask(SamplerShop, SamplerScreens);
        Shot("shop-figure");
        var card = Scene.Find("Offer 1")!;
        Assert.InRange(card.GetBelow<SkeletonFigure>()!.Bounds.Height, 100, TaskUtils.GetAreaSize(card).Y);
        Tap("Offer 1");
        AssertNotSolved();
    }

    [Theory]
    [InlineData(false, "Who would you like to be?")]
    [InlineData(true, "How old are you?")]
    public void The_user_task_asks_who_is_playing_and_leads_home(bool isMainEdition, string question)
    {
        if (isMainEdition) UseMainEdition();
        StartGame();
        Installation.Preferences.SetInt(LangSelectionScene.ConfirmedKey, 1);
        foreach (int _ in Main.FollowLink([$"#///{SamplerScreens}/{UserInfo}"]).Take(300)) Frames(1);
        Until(question);
        Seconds(1);
        Tap("ButtonOk");
        Assert.False(HomeScene.IsHidden);
        Restart();
        Assert.Null(OpenLesson);
        Assert.Empty(Exceptions);
    }
}
