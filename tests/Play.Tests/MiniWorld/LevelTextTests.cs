using Quendrix.Brivo2d;
using Xunit;

namespace Quendrix.Tests;

public class LevelTextTests : GameTest
{
    const string Table = "language_short_id\tru\ten\r\nСтарт%button\tПуск\tStart/now\n-\n\nПусто\tПусто\t\nСтарт\tx\tx";

    [Theory]
    [InlineData("gb", "Старт", "Start\nnow")]
    [InlineData("ua", "Старт", "Пуск")]
    [InlineData("gb", "Пусто", "Пусто")]
    [InlineData("ru", "unknown", "unknown")]
    public void Texts_fall_back_to_their_key(string language, string key, string expected)
    {
        Installation.Preferences.SetText("language", language);
        Settings.Forget();
        LocalizationM.Init("first", Table);
        Assert.Equal(expected, LocalizationM.Translate(key));
    }

    [Fact]
    public void A_second_level_gets_its_own_texts()
    {
        LocalizationM.Init("first", Table);
        LocalizationM.Init("second", "language_short_id\ten\nkey\tSecond");
        Assert.Equal("Second", LocalizationM.Translate("key"));
    }
}
