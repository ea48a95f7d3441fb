namespace Quendrix.Scenes;

/// <summary>
/// For trying a real window: tells of clicks on a square in the middle, of presses of the right button, of turns of the wheel, and of what is
/// typed after a click.
/// </summary>
public sealed class WindowScene : DemoScene
{
    public override void Build()
    {
        var square = new SceneObject("Square");
        square.Add<BoxCollider>().Size = new(200, 200, 1);
        square.Add<Square>();
    }

    sealed class Square : Behaviour
    {
        Label label = null!;
        int clicks;
        float turned;

        protected override void OnCreate()
        {
            var text = new SceneObject("Text", Object);
            label = text.Add<Label>();
            label.Text = "Click me";
        }

        protected override void OnFrame()
        {
            if (DeviceInput.WheelTurn != 0) Console.WriteLine($"turned {turned += DeviceInput.WheelTurn:0.0}");
            if (DeviceInput.WentDown(1)) Console.WriteLine("pressed right");
            if (clicks == 0) return;
            DeviceInput.ExpectText();
            if (DeviceInput.Text != "") Console.WriteLine("typed " + DeviceInput.Text);
        }

        protected override void OnPointerClick()
        {
            label.Text = $"{++clicks} clicked";
            Console.WriteLine("clicked");
        }
    }
}
