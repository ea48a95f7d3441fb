using Xunit;

namespace Quendrix.Engine.Tests;

public class TurningTests : SceneTest
{
    [Theory]
    [InlineData(9 / 16f, 16 / 9f)]
    [InlineData(3 / 4f, 4 / 3f)]
    [InlineData(2f, 2f)]
    public void An_upright_picture_swaps_its_shape_and_gets_it_back(float aspect, float turned)
    {
        float usual = Screen.Aspect;
        Screen.Shape(aspect, 1);
        Screen.Turn(toLandscape: true);
        Screen.Turn(toLandscape: true);
        float during = Screen.Aspect;
        Screen.Turn(toLandscape: false);
        float after = Screen.Aspect;
        Screen.Shape(usual, 1);
        Assert.Equal(turned, during, 3);
        Assert.Equal(aspect, after, 3);
    }
}
