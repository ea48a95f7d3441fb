using Xunit;

namespace Quendrix.Engine.Tests;

public class ParticleTests : DrawnTest
{
    const string Black = "000000", White = "FFFFFF";

    static Particles Emitter()
    {
        var emitter = new SceneObject("emitter").Add<Particles>();
        emitter.Picture = Texture.Solid(Color.Black, 8, 8);
        emitter.StartSize = (20, 20);
        emitter.StartSpeed = emitter.Radius = 0;
        emitter.Lifetime = 1;
        emitter.Rate = 10;
        return emitter;
    }

    [Fact]
    public void They_stay_in_the_world_while_the_emitter_moves_on()
    {
        var emitter = Emitter();
        emitter.Play();
        Frames(1, 0.1f);
        emitter.Object.LocalPosition = new(200, 0, 0);
        emitter.Stop();
        Frames(1, 0.1f);
        Draw();
        Assert.Equal((Black, White), (At(0, 0), At(200, 0)));

        emitter.Rate = 0;
        emitter.RateByDistance = 0.05f;
        emitter.Play();
        Frames(1, 0.1f);
        emitter.Object.LocalPosition = new(200, 100, 0);
        Frames(1, 0.1f);
        Assert.Equal(6, emitter.Count);
        Draw();
        Assert.Equal((Black, Black), (At(200, 20), At(200, 100)));
    }

    [Fact]
    public void It_can_rest_stop_and_take_its_object_along()
    {
        var emitter = Emitter();
        emitter.DestroyWhenDone = true;
        emitter.Velocity = new(100, 0);
        emitter.Play();
        Frames(5, 0.1f);
        Assert.Equal(5, emitter.Count);
        emitter.Pause();
        Draw();
        Frames(50, 0.1f);
        Assert.Equal(5, emitter.Count);
        Assert.False(Draw());
        emitter.Play();
        Frames(1, 0.1f);
        Assert.Equal(6, emitter.Count);
        emitter.Stop();
        Frames(5, 0.1f);
        Assert.True(emitter.Object);
        Assert.True(emitter.Count is > 0 and < 6);
        Frames(10, 0.1f);
        Assert.False(emitter.Object);
    }
}
