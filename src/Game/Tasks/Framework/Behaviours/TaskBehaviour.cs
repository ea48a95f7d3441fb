namespace Quendrix.TaskBehaviours;

/// <summary>One visit to one task. The bodies follow.</summary>
public class TaskBehaviour : Behaviour
{
    /// <summary>Adds the behaviour of the task that the object's CurrentTask holds.</summary>
    public static TaskBehaviour AddTo(SceneObject taskObject) => taskObject.Add<TaskBehaviour>();

    /// <summary>Makes the screen: the task's own, or else the error or notice screen.</summary>
    public void InitTb() { }

    public virtual void CleanUp(bool isTaskReplaying) { }
}
