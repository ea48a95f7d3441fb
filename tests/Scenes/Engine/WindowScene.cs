namespace Quendrix.Scenes;

/// <summary>A square in the middle that says when it is clicked, and what is typed after that: for trying a real window.</summary>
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

        protected override void OnCreate()
        {
            var text = new SceneObject("Text", Object);
            label = text.Add<Label>();
            label.Text = "Click me";
        }

        protected override void OnFrame()
        {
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
