/*
 * Serves the class lists, checks class passwords and keeps the result files that pupils hand in.
 * The constructor queues the two tables with Database and registers the routes, whose handlers
 * then run per request. Class codes come from the Json given at the start, while passwords and
 * results live in the database. KeepResult writes the rows that ResultOf sends back and from which
 * ListOf takes a student's "ts". KeepResult and ListOf both name pupils by IdOf, so a change to
 * its format cuts off the results already stored.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Identity;
using Quendrix.Engine;

namespace Quendrix.Testing;

/// <summary>The classes of each class code, the code's password, and the pupils' result files.</summary>
public sealed partial class ClassService
{
    const int UnknownPupil = 26, BadResult = 91;

    readonly PasswordHasher<string> hasher = new();
    readonly Database database;
    readonly Json codes;

    /// <param name="codes">For each class code an object with "classes".</param>
    public ClassService(IEndpointRouteBuilder routes, Database database, Json codes)
    {
        (this.database, this.codes) = (database, codes);
        // The primary keys make "replace into" overwrite: a second password for a code, or a
        // second file with the same pupil, language and name, takes the place of the first.
        database.Define("""
            create table if not exists class_passwords (code text primary key, hash text not null);
            create table if not exists results (pupil text, language text, name text, content text, primary key (pupil, language, name));
            """);
        MapText(routes, "/api/codes/{code}/students.json", route => ListOf(route("code")).ToString());
        MapText(routes, "/results/{pupil}/{language}/{name}.json", route => ResultOf(route("pupil"), route("language"), route("name")));
        FormCall.Map(routes, "/api/codes/{code}/password", call => new() { ["correct"] = IsPassword(call["code"]!, call["password"] ?? "") });
        FormCall.Map(routes, "/api/results/{pupil}/{language}/{name}", KeepResult);
    }

    /// <summary>
    /// Evaluated lazily: each enumeration asks the database again, with one query per code.
    /// </summary>
    public IEnumerable<string> CodesWithoutPassword => codes.Members.Select(member => member.Key).Where(code => HashOf(code) is null);

    public void SetPassword(string code, string password) =>
        database.Run("replace into class_passwords values ($1, $2)", code, hasher.HashPassword(code, password));

    /// <summary>Makes up a password, and returns it: only its hash is kept.</summary>
    public string NewPassword(string code)
    {
        // Ten of 31 characters; i, l, o, 0 and 1 are left out, as they are easily misread.
        string password = RandomNumberGenerator.GetString("abcdefghjkmnpqrstuvwxyz23456789", 10);
        SetPassword(code, password);
        return password;
    }

    /// <param name="pupil">Class code and id, as "DEMO_5".</param>
    /// <param name="name">"all" or "lesson-3".</param>
    public string? ResultOf(string pupil, string language, string name) =>
        database.Value<string>("select content from results where pupil = $1 and language = $2 and name = $3", pupil, language, name);

    string? HashOf(string code) => database.Value<string>("select hash from class_passwords where code = $1", code);

    /// <summary>
    /// A code without a stored hash refuses every password. Comparing with Failed lets
    /// SuccessRehashNeeded pass as well.
    /// </summary>
    bool IsPassword(string code, string password) =>
        HashOf(code) is { } hash && hasher.VerifyHashedPassword(code, hash, password) != PasswordVerificationResult.Failed;

    Json ListOf(string code)
    {
        // Copies, so that the "ts" written below stays out of codes, which all requests read.
        var classes = Json.Array(codes[code]["classes"].Items.Select(item => item.Clone()));
        // Takes the highest "ts" over all languages. Without a matching row max gives null, which
        // Value turns into 0.
        foreach (var student in StudentsOf(classes))
            student["ts"] = database.Value<long>("select max(content ->> 'ts') from results where pupil = $1 and name = 'all'", IdOf(code, student));
        return new() { ["classes"] = classes };
    }

    Json KeepResult(FormCall call)
    {
        string pupil = call["pupil"]!, name = call["name"]!;
        // Rebuilds the known ids and compares them, instead of splitting the given one: code DEMO
        // with student 5 gives DEMO_5.
        if (!codes.Members.Any(code => StudentsOf(code.Value["classes"]).Any(student => IdOf(code.Key, student) == pupil)))
            return FormCall.Error(UnknownPupil, "No such pupil");
        if (!ResultName().IsMatch(name) || !Json.TryParse(call["result"], out var result) || !result.IsObject)
            return FormCall.Error(BadResult, "Not a result file");
        // Stores the text as it was posted; the parsed result serves just for the check.
        database.Run("replace into results values ($1, $2, $3, $4)", pupil, call["language"], name, call["result"]);
        return FormCall.Success;
    }

    static IEnumerable<Json> StudentsOf(Json classes) => classes.Items.SelectMany(item => item["students"].Items);
    static string IdOf(string code, Json student) => $"{code}_{student["id"].AsInt()}";

    /// <summary>Offers a text as it is, and zipped under the same address with ".zip". A null text is "not found".</summary>
    static void MapText(IEndpointRouteBuilder routes, string pattern, Func<Func<string, string>, string?> find)
    {
        foreach (string ending in (string[])["", ".zip"])
            routes.MapGet(pattern + ending, async context =>
            {
                if (find(name => (string)context.Request.RouteValues[name]!) is not { } text)
                {
                    context.Response.StatusCode = 404;
                    return;
                }
                var bytes = Encoding.UTF8.GetBytes(text);
                await context.Response.Body.WriteAsync(ending == "" ? bytes : Zip.Pack(("content.json", bytes)));
            });
    }

    /// <summary>
    /// Unlike $, \z allows no line break at the end. "lesson-12" matches, "lesson-" and a number of
    /// ten digits do not.
    /// </summary>
    [GeneratedRegex(@"^(all|lesson-[0-9]{1,9})\z")]
    private static partial Regex ResultName();
}
